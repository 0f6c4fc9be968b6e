using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>The interface over a battle with all that it shows, for people to look at: <c>artifacts/hud/….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class HudPictures
{
    [Theory]
    [InlineData(4, "Spring morning", 1920, 1080)]
    [InlineData(7, "Autumn dusk", 1440, 1080)]
    [InlineData(6, "Winter", 1920, 1080)]
    [InlineData(9, "Night", 1920, 1080)]
    public void In_the_midst_of_a_battle(int level, string setting, int width, int height)
    {
        using var play = Play.OnIsland(level, setting: SceneSettings.Named(setting), hasRaiders: true);
        Screen.SetSize(width, height);
        Screen.Samples = 4;
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        manager.squadSelector.SelectIndex(1);
        play.Seconds(0.8);
        play.Save($"hud/{level}-before");
        manager.squadSelector.SelectSquad(null, playSound: false);

        var resting = (EnglishSquad)manager.squadSelector.squads[0];
        foreach (var soldier in resting.agents.Skip(4).ToList()) soldier.Despawn();
        resting.upgradeManager.FindUpgrade<ReplenishAbility>()!.UseOnHouse(
            Scenes.Every<SquadReplenishLocation>().First(static house => house.IsAvailable));
        play.Until(static () => Scenes.Every<Longship>().Any(static ship => ship.landed), 300, 0.05);
        play.Seconds(6);
        play.Save($"hud/{level}-fight");
        manager.squadSelector.SelectIndex(1);
        play.Seconds(0.8);
        play.Press(Key.C);
        play.Seconds(0.3);
        play.Save($"hud/{level}-aim");

        manager.squadSelector.SelectSquad(null, playSound: false);
        manager.levelPauser.SetPaused(false);
        var lost = manager.squadSelector.squads[^1];
        while (lost.hasActiveAgents)    // the hero can't fall before his soldiers
        {
            var victim = lost.activeAgents[^1];
            victim.DealDamage(new(new(99, 0, 0, 0), 1, Vector3.UnitX, victim.worldPosition, victim, null, "Blade", effect: null));
            play.Seconds(0.5);
        }
        play.Seconds(3);
        play.Save($"hud/{level}-loss");
        Screen.Samples = 0;
    }
}
