using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Outlines of the land and of bushes, which the game's own islands do without.</summary>
public sealed class OutlineTests
{
    [Fact]
    public void Land_and_bushes_can_have_a_line_of_ink_around_them()
    {
        using var play = Play.OnIsland(1, size: "640x360");
        play.Frames(2);
        var before = InkIn("plain");
        var land = Scenes.First<MeshMerger>()!.renderers.Find(static r => r.Material!.Name.StartsWith(IslandMaterials.land.Name))!;
        var back = land.Mesh!.Copy();
        back.SoftNormalsToTangents();
        Mesh.FlipWinding(back.Indices);
        var outline = new SceneObject("Outline", GameLayers.modules.number)
        {
            new MeshRenderer(back, MeshMerger.GetMaterialVariant(IslandMaterials.land, "_OUTLINE_ON", "_Outline")),
        };
        land.Object.Add(outline);
        play.Frames(2);
        var around = InkIn("land");
        outline.Active = false;

        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.ViewHeight = 3;
        play.Frames(2);
        var near = InkIn("near");

        foreach (var tufts in Scenes.Every<SpriteMergerObject>().Where(static part => part.Name.Contains("tufts")))
        {
            var shown = tufts.Get<MeshRenderer>()!;
            shown.Object.Add(new SceneObject("Outline") { new MeshRenderer(shown.Mesh!, shown.Material!.Copy().Switch("_OUTLINE_OUTER")) });
        }
        play.Frames(2);
        var bushes = InkIn("bushes");
        Assert.True(around > before + 300 && bushes > near + 100, $"{before}, {around}; {near}, {bushes}");

        int InkIn(string name)
        {
            var picture = play.Picture;
            Artifacts.Save(picture, "outline/" + name);
            return picture.Pixels.Count(static p => p.R < 60 && p.G < 70 && p.B < 85);
        }
    }
}
