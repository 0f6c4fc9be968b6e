using Tests.Drawing;
using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Two charts, for the eye: does one want to sail there?</summary>
[Trait("Category", "Pictures")]
public sealed class ChartPictures : DrawingTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Chart(int chapter)
    {
        Screen.SetSize(2160, 1080);
        ModuleLibrary.AddTo(scene);
        var chart = new Chart(LevelBook.Read(chapter, static _ => SceneSettings.springMorning), static level => level.index switch
        {
            1 => IslandFate.Lost, < 4 => IslandFate.Won, 4 => IslandFate.Next, _ => IslandFate.Locked,
        });
        var view = new ChartCamera(chart).Object;
        scene.Add(chart.Object);
        scene.Add(view);
        while (chart.Object.AllBelow<PaintedIsland>().Exists(static island => island.picture is null)) Frames();
        foreach (var island in chart.islands) island.stars = 3;
        for (var part = 0; part < 3; part++)
        {
            view.Transform.LocalPosition = new(Maths.Lerp(chart.area.X, chart.area.Max.X, part / 2f), 0, 0);
            Frames(120);
            Artifacts.Save(Screen.Capture(), $"charts/chart-{chapter}-{part + 1}");
        }
    }
}
