using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>
/// A battle from its first order to its end, in languages of every kind and windows of every shape: <c>artifacts/battle/….png</c>.
/// </summary>
[Trait("Category", "Pictures")]
public sealed class BattleSheets : IDisposable
{
    static readonly string[] languages = ["German", "Russian", "Arabic", "Japanese", "Thai"];
    static readonly (int width, int height)[] otherShapes = [(480, 800), (1680, 720)];

    public BattleSheets() => LocalizationHelpers.Reset();

    /// <summary>Leaves the next test the language of the system.</summary>
    public void Dispose() => LocalizationHelpers.Reset();

    [Fact]
    public void Battle_and_pause()
    {
        using var play = Play.OnIsland(level: 4, size: "1280x720");
        IslandGameplayManager.Instance.squadSelector.SelectIndex(1);
        play.Seconds(1);
        play.Press(Key.C);
        play.Seconds(0.5);
        Save(play, "battle");
        LevelPauser.Instance.SetPaused(true);
        play.Seconds(0.7);
        Save(play, "pause");
        PauseUIManager.instance.Object.Child("Beside/Leave")!.Get<UIClickable>()!.OnClick();
        play.Seconds(0.7);
        Save(play, "leave");
    }

    [Theory]
    [InlineData(LevelResult.Won)]
    [InlineData(LevelResult.Wiped)]
    [InlineData(LevelResult.Fled)]
    public void Result(LevelResult result)
    {
        using var play = Play.OnIsland(2, size: "1280x720");
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        island.enemyGold = 38;
        manager.endOfLevel.OnSetup(island);
        foreach (var soldier in manager.squadSelector.squads[0].agents.ToList()) soldier.Despawn();
        if (result == LevelResult.Won) manager.endOfLevel.ReportWon();
        else if (result == LevelResult.Wiped) manager.endOfLevel.ReportWiped();
        else manager.endOfLevel.ReportFled();
        play.WaitFor(() => manager.endOfLevel.Result == result && manager.islandStateTree.endOfLevelState.IsActive);
        play.Seconds(14);    // until all of the card has come
        Save(play, $"{result}");
    }

    static void Save(Play play, string name)
    {
        List<Texture> row = [];
        foreach (var language in languages) Add(language);
        Add("English");
        Artifacts.Save(Artifacts.Sheet(row, columns: 2), $"battle/{name}");
        foreach (var (width, height) in otherShapes)
        {
            Screen.SetSize(width, height);
            play.Seconds(2);    // the view moves on to the chosen squad
            row.Clear();
            Add("German");
            Add("English");
            Artifacts.Save(Artifacts.Sheet(row, width < height ? 2 : 1), $"battle/{name}-{width}x{height}");
        }
        Screen.SetSize(1280, 720);
        play.Seconds(2);

        void Add(string language)
        {
            LocalizationHelpers.SetLanguage(language);
            play.Frames(6);
            row.Add(play.Picture);
        }
    }
}
