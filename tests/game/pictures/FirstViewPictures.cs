using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Each island as a player sees it when the fog has opened, on one sheet a chapter, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class FirstViewPictures : IDisposable
{
    const int levelsOfAChapter = 10, columns = 4;

    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public void Dispose() => CommandLine.Arguments = words;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    public void The_islands_of_a_chapter(int chapter)
    {
        var views = new List<Texture>();
        for (var level = 1; level <= levelsOfAChapter; level++)
        {
            CommandLine.Arguments = ["island", $"{(chapter - 1) * levelsOfAChapter + level}"];
            using var play = new Play("--size", "640x360") { isHidden = true };
            AllScenes.hasPlayer = false;
            play.WaitForBattle();
            views.Add(play.Picture);
        }
        Artifacts.Save(Artifacts.Sheet(views, columns), $"first-views/{chapter}");
    }
}
