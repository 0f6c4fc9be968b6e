using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class ChartTests : WorldTest
{
    [Fact]
    public void A_victory_leads_on_to_the_next_island()
    {
        ModuleLibrary.AddTo(scene);
        var chart = new Chart(LevelBook.Read(1, SceneSettings.Named),
            static level => level.index == 1 ? IslandFate.Next : IslandFate.Locked);
        scene.Add(chart.Object);
        var (first, second) = (chart.islands[0], chart.islands[1]);
        var way = chart.Object.AllBelow<SeaWay>()[0];
        Until(() => chart.islands.All(static island => PictureOf(island) is not null));
        var (large, small) = (PictureOf(first), PictureOf(second));
        Assert.True(large!.scale > small!.scale);
        Assert.Equal(0, way.inked);

        (first.fate, second.fate) = (IslandFate.Won, IslandFate.Next);
        Until(() => way.inked == 1 && PictureOf(first) != large && PictureOf(second) != small);
        Assert.Equal((small.scale, large.scale), (PictureOf(first)!.scale, PictureOf(second)!.scale));
        Assert.Empty(complaints);
    }

    [Fact]
    public void A_chart_follows_the_hand_glides_on_and_stays_in_sight()
    {
        ModuleLibrary.AddTo(scene);
        var chart = new Chart(LevelBook.Read(1, SceneSettings.Named), static _ => IslandFate.Locked);
        var view = new ChartCamera(chart).Object;
        scene.Add(chart.Object);
        scene.Add(view);
        Frames();
        var start = view.Transform.Position.X;
        Assert.InRange(start, chart.area.X, chart.area.Centre.X);
        InputQueue.MoveMouse(new(700, 300));
        InputQueue.Press(PointerButton.Left);
        Frames();
        for (var i = 1; i <= 10; i++)
        {
            InputQueue.MoveMouse(new(700 - 20 * i, 300));
            Frames();
        }
        Assert.Equal(start + 200 * 2160f / Screen.Width, view.Transform.Position.X, 0.1f);

        InputQueue.Release(PointerButton.Left);
        Frames(300);
        Assert.True(view.Transform.Position.X > start + 500);
        view.Transform.Position = new(chart.area.X - 500, 0, 0);
        Frames(120);
        Assert.Equal(start, view.Transform.Position.X, 1f);
    }

    static IslandPicture? PictureOf(ChartIsland island) => island.Object.AllBelow<PaintedIsland>()[0].picture;

    static void Until(Func<bool> isDone)
    {
        for (var i = 0; i < 3000 && !isDone(); i++)
        {
            Frames();
            Thread.Sleep(1);    // workers need time to draw
        }
        Assert.True(isDone());
    }
}
