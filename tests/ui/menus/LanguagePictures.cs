using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>What players read most, in every language that the game speaks: <c>artifacts/languages/….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class LanguagePictures : IDisposable
{
    public LanguagePictures()
    {
        Settings.Open(null);
        LocalizationHelpers.Reset();
    }

    /// <summary>Leaves the next test the language of the system.</summary>
    public void Dispose() => LocalizationHelpers.Reset();

    [Fact]
    public void Screens()
    {
        using var play = new Play("--size", "1080x540") { isHidden = true };
        play.OpenChart();
        var player = DataManager.Player!;
        SuperUpgradesTestbed.Fill(player);
        player.UpdateLevels([.. Enumerable.Range(1, 6).Select(static id => new StoryInfo { StoryId = id, IsWin = true })]);
        Open("training", SuperUpgradeMenu.instance, static () =>
            SuperUpgradeMenu.instance.Object.Child("Sheet/Slots/Class")!.Get<UIClickable>()!.OnClick());
        Open("market", SuperUpgradeMenuShopContainer.instance);
        Open("news", NewsMenu.instance);
        Open("handbook", HandBookUI.instance);
        Open("harvest", CampaignMapOnHookContainer.instance);
        Open("settings", SettingsMenu.instance);

        void Open(string name, UIMenu menu, Action? then = null)
        {
            menu.OpenMenu();
            play.Seconds(1);
            then?.Invoke();
            Save(play, name);
            menu.CloseMenu();
            play.Seconds(1);
        }
    }

    [Fact]
    public void Battle()
    {
        using var play = Play.OnIsland(level: 4);
        Screen.SetSize(1080, 540);
        IslandGameplayManager.Instance.squadSelector.SelectIndex(1);
        play.Seconds(1);
        play.Press(Key.C);
        Save(play, "battle");
        LevelPauser.Instance.SetPaused(true);
        play.Seconds(0.5);
        PauseUIManager.instance.Object.Child("Beside/Leave")!.Get<UIClickable>()!.OnClick();
        Save(play, "pause");
    }

    static void Save(Play play, string screen)
    {
        foreach (var language in LocalizationHelpers.Languages)
        {
            LocalizationHelpers.SetLanguage(language);
            play.Seconds(0.5);
            play.Save($"languages/{LocalizationHelpers.CurrentCulture}-{screen}");
        }
        LocalizationHelpers.SetLanguage("English");
    }
}
