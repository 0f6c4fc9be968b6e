using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>The sea chart of the first chapter, to look at and to drag: <c>./play chart</c>. With a 3 behind it, the third one's.</summary>
sealed class ChartScene : Component
{
    public static SceneObject Build() => new("Chart scene") { new ChartScene() };

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        var (library, pictures) = (Workers.Run(ModuleLibrary.Build), Workers.Run(static () => Pictures.In("chart")));
        while (!library.IsCompleted || !pictures.IsCompleted) yield return null;
        Object.Add(library.Result.Object);

        // Not all chapters have scenes yet.
        var levels = LevelBook.Read(CommandLine.Has("3") ? 3 : 1, static _ => SceneSettings.springMorning);
        var chart = new Chart(levels, static level => level.index switch
        {
            1 => IslandFate.Lost, < 4 => IslandFate.Won, 4 => IslandFate.Next, _ => IslandFate.Locked,
        });
        foreach (var island in chart.islands) island.stars = 3 - island.Object.SiblingIndex % 2;
        Object.Add(chart.Object);
        Object.Add(new ChartCamera(chart).Object);
    }
}
