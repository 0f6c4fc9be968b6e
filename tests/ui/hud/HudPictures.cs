using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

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
        Screen.Samples = 0;
    }
}
