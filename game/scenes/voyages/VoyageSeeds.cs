using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>
/// Maps on which a first voyage goes well, in <c>content/levels/voyages.tsv</c>. <c>bench -- maps</c> looks for them, and writes the file
/// anew.
/// </summary>
static class VoyageSeeds
{
    const string file = "levels/voyages.tsv";

    static readonly Lazy<SeedBank> known = new(static () => Read(Content.Text(file) ?? ""));

    /// <summary>A seed for a voyage. Who has yet to win one of this difficulty gets a map that has proved good.</summary>
    public static int Next(CampaignDifficulty difficulty) =>
        known.Value.PickSeed(Profile.user.completionCounts.ContainsKey(difficulty) ? "" : $"{difficulty}");

    public static SeedBank Read(string text)
    {
        var bank = new SeedBank();
        foreach (var cells in text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split('\t')))
            bank.AddSeed(cells[0], int.Parse(cells[1], CultureInfo.InvariantCulture), float.Parse(cells[2], CultureInfo.InvariantCulture));
        return bank;
    }

    /// <param name="folder">The folder of the game's content.</param>
    public static void Store(string folder, SeedBank bank)
    {
        var lines = bank.vaults.SelectMany(static vault => vault.boxes, static (vault, box) =>
            string.Create(CultureInfo.InvariantCulture, $"{vault.key}\t{box.seed}\t{box.score:F2}\n"));
        File.WriteAllText(Path.Combine(folder, file), string.Concat(lines));
    }
}
