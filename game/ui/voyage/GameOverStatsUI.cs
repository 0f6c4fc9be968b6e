using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>What was done in a campaign that has ended, one line after the other.</summary>
public sealed class GameOverStatsUI : Component, IGameSetup
{
    const int usualLines = 12;

    /// <summary>With more lines than these, each of them is lower.</summary>
    const int mostHighLines = 9;

    readonly ElementPool<GameOverStatWidget> widgetPool = new();

    public static SceneObject Build(RectTransform place) => new("Statistics", place)
    {
        new GameOverStatsUI(), new ColumnLayout { StretchesWidth = true }, GameOverStatWidget.Build(),
    };

    public void OnGameAwake()
    {
        widgetPool.Init(GetBelow<GameOverStatWidget>(inactive: true)!);
        widgetPool.Reserve(usualLines);
    }

    /// <param name="interval">Seconds from one line to the next.</param>
    public IEnumerator ShowStats(CampaignSave save, GameOverReason reason, float interval)
    {
        var stats = save.stats;
        Add("GAME_OVER/STATS/DIFFICULTY", DifficultyText.DifficultyTerm(save.prefs.difficulty));
        if (reason != GameOverReason.Won)
            Add("GAME_OVER/STATS/PERCENT_COMPLETE", Words.Plain(Numerals.Percent(save.ProgressPercent / 100.0)));
        Count("GAME_OVER/STATS/VIKINGS_KILLED", stats.TotalKills());
        Count("GAME_OVER/STATS/ENGLISH_KILLED", stats.englishKilled);
        Count("GAME_OVER/STATS/GOLD_COLLECTED", stats.coinsCollected);
        Count("GAME_OVER/STATS/HEROES_RECRUITED", stats.heroesRecruited);
        Count("GAME_OVER/STATS/HEROES_SURVIVED", save.heroes.Count(static hero => hero.IsOnRoster));
        Count("GAME_OVER/STATS/ISLANDS_VISITED", stats.uniqueIslandsVisited);
        Count("GAME_OVER/STATS/ISLANDS_DEFENDED", stats.uniqueIslandsDefended);
        Count("GAME_OVER/STATS/ISLANDS_FLED", stats.islandsFled);
        if (save.hasCheckpoint)
        {
            Count("CHECKPOINT/STATS/NUM_SAVED", stats.checkpointsSaved);
            Count("CHECKPOINT/STATS/NUM_LOST", stats.checkpointsLost);
        }
        var height = widgetPool.inUse.Count > mostHighLines ? GameOverStatWidget.lowHeight : GameOverStatWidget.height;
        foreach (var line in widgetPool.inUse) ((RectTransform)line.Transform).SizeDelta = new(0, height);
        foreach (var line in widgetPool.inUse.ToArray())
        {
            line.Show(true);
            yield return Wait.RealSeconds(interval);
        }

        void Count(string label, int number) => Add(label, Words.Plain(IntStringCache.GetNumber(number)));

        void Add(string label, Words value) => widgetPool.Get().Set(reason, label, value);
    }

    public void HideAll()
    {
        foreach (var line in widgetPool.inUse) line.Show(false);
    }

    public void ReturnAll() => widgetPool.ReturnAll();
}
