using Varnhold.Skerrywar;

namespace Tests.Voyages;

public sealed class SeedBankTests : WorldTest
{
    [Fact]
    public void A_vault_gives_its_seeds_and_nothing_else()
    {
        var bank = VoyageSeeds.Read("Easy\t5\t2.5\nEasy\t-7\t1\nHard\t9\t1\n");
        Assert.Equal("Score: 2.50, Seed: 5", bank.FindVault("Easy")!.boxes[0].text);
        Assert.All(Enumerable.Range(0, 30).Select(_ => bank.PickSeed("Easy")), static seed => Assert.Contains(seed, (int[])[5, -7]));
        Assert.Equal(-7, bank.GetSeed("Easy", 1));
        bank.AddSeed("Normal", 3, 0.5f);
        Assert.Equal(3, bank.PickSeed("Normal"));
        bank.RemoveSeed("Easy", 5);
        Assert.Equal(-7, bank.PickSeed("Easy"));
        bank.RemoveSeed("Hard", 9);
        Assert.True(Enumerable.Range(0, 30).Select(_ => bank.PickSeed("Hard")).Distinct().Count() > 20);
    }

    [Fact]
    public void Whoever_has_yet_to_win_sails_on_a_proven_map()
    {
        var proven = VoyageSeeds.Read(Content.Text("levels/voyages.tsv")!);
        foreach (var difficulty in Enum.GetValues<CampaignDifficulty>().Where(static one => one is > 0 and < CampaignDifficulty.NormalMode))
        {
            Assert.Equal(12, proven.FindVault($"{difficulty}")!.boxes.Count);
            Assert.Contains(VoyageSeeds.Next(difficulty), proven.FindVault($"{difficulty}")!.boxes.Select(static box => box.seed));
        }
    }
}
