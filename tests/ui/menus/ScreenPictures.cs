using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The screens of the real game in four kinds of writing, each on three shapes of screen.</summary>
[Trait("Category", "Pictures")]
public sealed class ScreenPictures : IDisposable
{
    static readonly string[] languages = ["English", "German", "Arabic", "Japanese"];
    static readonly (string name, int width, int height)[] shapes = [("4-3", 960, 720), ("16-9", 960, 540), ("21-9", 1260, 540)];

    /// <summary>Leaves the next test the language of the system.</summary>
    public void Dispose()
    {
        Settings.Open(null);
        LocalizationHelpers.Reset();
    }

    static void ForEachLook(Action<string> save)
    {
        foreach (var (name, width, height) in shapes)
        {
            Screen.SetSize(width, height);
            foreach (var language in languages)
            {
                LocalizationHelpers.SetLanguage(language);
                save($"{name}-{language}");
            }
        }
    }

    [Fact]
    public void Title_and_dialogs()
    {
        LocalizationHelpers.Reset();
        using var play = new Play("--size", "960x540") { isHidden = true };
        play.Until(() => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        ForEachLook(look =>
        {
            play.Seconds(1);
            play.Save($"screens/title-{look}");
            play.Press(Key.Down);
            play.Seconds(0.3);
            play.Save($"screens/focus-{look}");
            play.Click(TitleMenu.instance.Object.Child("Language")!.Transform.Position.XY());
            play.Seconds(0.5);
            play.Save($"screens/languages-{look}");
            play.Press(Key.Escape);
            play.Seconds(0.3);
            play.Click(TitleMenu.instance.Object.Child("Settings")!.Transform.Position.XY());
            play.Seconds(0.5);
            play.Save($"screens/settings-{look}");
            SettingsMenu.instance.CloseMenu();
            play.Seconds(0.3);
            var dialog = ModalOverlay.Get().Confirm("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", () => true);
            play.Seconds(0.5);
            play.Save($"screens/dialog-{look}");
            dialog.CloseMenu();
            play.Seconds(0.6);
            dialog = ModalOverlay.Get().Prompt("SETTINGS/TITLE", "Error/TIPS/Network", "TITLE/START", static _ => true, withCancel: true);
            TipManager.Instance.ShowTip(LocalizationHelpers.Translate("UI/Common/PlayAdError"));
            play.Seconds(0.5);
            play.Save($"screens/prompt-{look}");
            dialog.CloseMenu();
            MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, "Error/TIPS/LowVIT", "Number", "12", null, null);
            play.Seconds(0.5);
            play.Save($"screens/message-{look}");
            MessageBoxManagerUIMenu.instance.CloseMenu();
            play.Seconds(0.3);
        });
    }

    [Fact]
    public void Market()
    {
        LocalizationHelpers.Reset();
        using var play = new Play("--size", "960x540") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.instance.isOpen);
        var market = SuperUpgradeMenuShopContainer.instance;
        market.OpenMenu();
        play.WaitFor(() => market.isOpen);
        var chest = market.Object.AllBelow<ShopTreasureChestInfo>().First();
        chest.box.button.OnClick();
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        play.Seconds(3);
        ForEachLook(look =>
        {
            play.Seconds(0.5);
            play.Save($"screens/chest-{look}");
        });
        ShopDrawCardUIMenu.instance.CloseMenu();
        ForEachLook(look =>
        {
            play.Seconds(0.5);
            play.Save($"screens/market-{look}");
            chest.Object.Child("Chances")!.Get<UIClickable>()!.OnClick();
            play.Seconds(0.5);
            play.Save($"screens/chances-{look}");
            UIManager.Instance.topMenu!.CloseMenu();
        });
    }

    [Fact]
    public void Pause()
    {
        LocalizationHelpers.Reset();
        using var play = Play.OnIsland(level: 0);
        ForEachLook(look =>
        {
            play.Press(Key.Escape);
            play.Seconds(0.5);
            play.Save($"screens/pause-{look}");
            Click("Settings", "keys");
            play.Press(Key.Down);
            play.Press(Key.Down);
            play.Seconds(0.3);
            play.Save($"screens/row-{look}");
            Click("Leave", "leave");
            play.Press(Key.Escape);
            play.Press(Key.Escape);
            play.Seconds(0.5);

            void Click(string pill, string name)
            {
                play.Click(PauseUIManager.instance.Object.Child("Beside/" + pill)!.Transform.Position.XY());
                play.Seconds(0.5);
                play.Save($"screens/{name}-{look}");
            }
        });
    }

    [Fact]
    public void Loading()
    {
        LocalizationHelpers.Reset();
        using var play = Play.OnIsland(level: 0);
        play.isHidden = false;    // the screen shows what was there before
        ForEachLook(look =>
        {
            play.Frames(3);
            var id = LoadingManager.Instance.PushRequest(LoadingReason.CHANGE_SCENE);
            LoadingManager.Describe("LOAD_SCREEN/NEW_CAMPAIGN");
            play.Seconds(0.8);
            play.Save($"screens/loading-{look}");
            LoadingManager.Instance.RemoveRequest(id);
            play.Seconds(0.8);
            id = LoadingManager.Instance.PushRequest(LoadingReason.MSG);
            play.Seconds(0.5);
            play.Save($"screens/waiting-{look}");
            LoadingManager.Instance.RemoveRequest(id);
            play.Seconds(0.5);
        });
    }

    [Theory]
    [InlineData(LevelResult.Won)]
    [InlineData(LevelResult.Wiped)]
    public void Result(LevelResult result)
    {
        LocalizationHelpers.Reset();
        using var play = Play.OnIsland(level: 0);
        var manager = IslandGameplayManager.Instance;
        if (result == LevelResult.Won) manager.endOfLevel.ReportWon();
        else manager.endOfLevel.ReportWiped();
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        play.Seconds(18);
        ForEachLook(look =>
        {
            play.Seconds(0.2);
            play.Save($"screens/{result}-{look}");
        });
    }
}
