using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>The first minute of a new player with a mouse, from the title to the first fight, for people to look at.</summary>
public sealed class FirstMinutePictures
{
    [Fact]
    [Trait("Category", "Pictures")]
    public void What_a_new_player_sees()
    {
        Settings.Open(null);
        using var play = new Play("--size", "1280x720");
        var number = 0;

        void Keep(string name) => play.Save($"first-minute/{++number:00}-{name}");

        void Pass(double seconds)
        {
            play.isHidden = true;
            play.Seconds(seconds);
            play.isHidden = false;
            play.Frames(2);
        }

        void Until(Func<bool> condition, double seconds = 60)
        {
            play.isHidden = true;
            play.Until(condition, seconds, 0.05);
            play.isHidden = false;
            play.Frames(2);
        }

        play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        play.isHidden = true;
        play.WaitFor(static () => DataManager.Player is not null);
        Pass(3);
        InputQueue.MoveMouse(new(640, 200));
        Keep("title");
        play.Press(Key.Enter);
        play.Press(Key.Enter);
        play.isHidden = true;
        play.WaitForChart();
        play.isHidden = false;
        play.Frames(2);
        Keep("chart");
        CampaignMapUI.instance.Choose(ChartRoad.Goal(CampaignManager.Instance.GetCampaign()!));
        play.isHidden = true;
        play.WaitFor(static () => Scenes.First<LoadingScreen>()!.GetState() == LoadingScreenState.BIG_LOADING);
        play.isHidden = false;
        play.Seconds(0.5);
        Keep("fog");
        play.isHidden = true;
        play.WaitFor(static () => !FogVeil.Instance.isClosed);
        play.isHidden = false;
        Pass(1.2);
        Keep("fog-opens");
        Until(static () => ChartRoad.hasLanded);
        Pass(0.5);
        Keep("island");
        Until(static () => IslandGameplayManager.Instance.islandStateTree.battleState.IsActive);
        Pass(1);
        Keep("turn");
        play.Drag(new(900, 500), new(700, 500), 20);
        Pass(1.6);
        Keep("come-nearer");
        Until(static () => BattleNewEnemyUIMenu.instance.isOpen);
        Pass(0.6);
        Keep("new-raiders");
        BattleNewEnemyUIMenu.instance.OnSureBtnClick();
        Until(static () => IslandGameplayManager.Instance.currentIsland.Target!.raidsPaused && UIManager.Instance.topMenu is null);
        Pass(1);
        Keep("choose");
        var squad = (EnglishSquad)IslandGameplayManager.Instance.squadSelector.squads[0];
        play.Click(LevelCamera.Instance.Camera.WorldToScreen(squad.HeroAgent!.worldPosition + new Vector3(0, 0.1f, 0)).XY());
        Pass(1.5);
        Keep("send");
        InputQueue.MoveMouse(LevelCamera.Instance.Camera.WorldToScreen(
            Scenes.First<TutorialHalo>()!.GetBelow<Billboard>()!.Transform.Parent!.Position).XY());
        play.Frames(2);
        play.Press(PointerButton.Right);
        Pass(0.8);
        Keep("hold-the-houses");
        Until(static () => IslandGameplayManager.Instance.currentIsland.Target!.enemyFaction.agents.Exists(static r => r.navPos.hasIsland));
        Pass(2.5);
        Keep("fight");
    }
}
