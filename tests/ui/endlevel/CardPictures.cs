using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Cards that come up around a battle, and a squad that rests, for people to look at: <c>artifacts/card-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class CardPictures
{
    [Fact]
    public void Cards_and_a_house()
    {
        using var play = Play.OnIsland(1);
        Screen.SetSize(1280, 720);
        var manager = IslandGameplayManager.Instance;
        var squad = (EnglishSquad)manager.squadSelector.squads[0];
        foreach (var soldier in squad.agents.Skip(4).ToList()) soldier.Despawn();
        var house = Scenes.Every<SquadReplenishLocation>().First(static h => h.IsAvailable);
        squad.upgradeManager.FindUpgrade<ReplenishAbility>()!.UseOnHouse(house);
        play.Until(() => house.OccupantCount > 3, 60, 0.05);
        play.Seconds(3);
        play.Save("card-house");

        BattleNewEnemyUIMenu.instance.ShowEnemy((int)VikingType.Archer);
        play.Seconds(1);
        play.Save("card-raider");
        BattleNewEnemyUIMenu.instance.OnSureBtnClick();
        play.Seconds(1);
        NewHeroGetUI.Instance.ShowHero(4, "1-4");
        play.Seconds(1);
        play.Save("card-hero");
        NewHeroGetUI.Instance.ShowItem(301, 1);
        play.Seconds(1);
        play.Save("card-item");

        NewHeroGetUIContainer.instance.CloseMenu();
        foreach (var box in (FindBoxType[])[FindBoxType.GOLD, FindBoxType.DIAMOND])
        {
            FindBoxContainer.Open(box);
            play.Seconds(1);
            play.Save($"card-chest-{box}");
            FindBoxContainer.instance.CloseMenu();
            play.Seconds(1);
        }

        var camera = CameraScreenshotter.Instance;
        (camera.width, camera.height) = (800, 600);
        camera.TakeScreenshot();
        Assert.Equal((800, 600), (camera.screenshot!.Width, camera.screenshot.Height));
        Artifacts.Save(camera.screenshot, "card-island");

        // The ring and the rim around a chosen squad help the player, and so are on no picture
        manager.squadSelector.SelectIndex(1);
        play.Seconds(0.5);
        play.Save("card-chosen");
        camera.aaFactor = 1;
        camera.TakeScreenshot();
        Artifacts.Save(camera.screenshot!, "card-chosen-f12");
    }
}
