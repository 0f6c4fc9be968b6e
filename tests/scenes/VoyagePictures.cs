using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>The chart of a voyage at its beginning and later on, to be looked at.</summary>
[Trait("Category", "Pictures")]
public sealed class VoyagePictures
{
    [Fact]
    public void Charts()
    {
        using var play = new Play("--size", "960x540", "voyage", "1", "5") { isHidden = true };
        play.OpenChart();
        play.Save("voyage/first");
        var campaign = CampaignManager.Instance.GetCampaign()!;
        var save = campaign.save;
        foreach (var level in campaign.levels.Take(20))
        {
            (level.levelState.unlocked, level.levelState.isWon, level.levelState.playCount) = (true, level.index != 9, 1);
            level.levelState.flagHero = level.index % 3 == 0 ? 1 : 10;
            foreach (var next in level.Neighbours) next.levelState.unlocked = true;
            if (level.Hero is { } hero) hero.recruited = true;
        }
        save.vikingFrontierPosition = 4;
        save.heroes[1].sortiesUsed = 1;
        save.heroes[2].IsAlive = false;
        foreach (var found in (string[])["Consumable 1", "Consumable 2"]) save.inventory.Add(new(found, 0));
        campaign.CountStepsFromUnlock();
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        play.Save("voyage/later");
        CampaignMapUI.instance.cameraController.JumpTo(campaign.levels[6]);
        play.Seconds(2);
        play.Save("voyage/front");

        foreach (var reason in (GameOverReason[])[GameOverReason.VikingFrontier, GameOverReason.Won])
        {
            (save.gameOverReason, campaign.lastPlayedLevel) = (reason, campaign.levels[reason == GameOverReason.Won ? ^1 : 12]);
            campaign.levels[^1].levelState.unlocked = true;
            campaign.CountStepsFromUnlock();
            Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
            play.WaitForChart();
            play.Seconds(6);
            play.Save($"voyage/end-{reason}");
            VoyageEndMenu.instance.CloseMenu();
        }
    }
}
