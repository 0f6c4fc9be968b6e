using Qel.Pools;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class TargetMeshTests : WorldTest
{
    readonly ElementPool<TargetMesh> pool;
    readonly TargetMesh target;
    readonly MeshRenderer renderer;
    readonly List<bool> shown = [];

    public TargetMeshTests()
    {
        var material = new Material(Shader.Named("plain"));
        material.Set("_Color", Colour.White.WithAlpha(0.1f));
        var drawn = new MeshRenderer(new(), material);
        var marks = new SceneObject("Marks")
        {
            new SceneObject("Mark") { new TargetMesh(), drawn, new TargetMeshCopy(), new TargetMeshAlpha { alphaRenderer = drawn } },
        };
        scene.Add(marks);
        pool = new(marks.Children[0].Get<TargetMesh>()!);
        target = pool.Get();
        renderer = target.Get<MeshRenderer>()!;
        target.onVisibilityChanged += shown.Add;
    }

    float Opacity
    {
        get
        {
            var seen = new PropertyBlock();
            renderer.GetProperties(seen);
            return seen.GetColour("_Color").A;
        }
    }

    [Fact]
    public void Shows_itself_and_goes_home()
    {
        target.SetTarget(SharedMeshes.quad, null);
        target.SetVisible(true);
        Frames(120);
        Assert.Equal((SharedMeshes.quad, 1), (renderer.Mesh, target.alpha));
        Assert.Equal(0.1f, Opacity, 3);
        target.SetHover(true);
        target.FlashOn();
        Frames(120);
        Assert.Equal(0.9f, Opacity, 2);   // nine times as clear

        target.SetVisible(false);
        Frames(120);
        Assert.Equal([true, false], shown);
        Assert.Equal((false, 0, 0, 0), (target.Object.Active, target.alpha, target.hover, target.flash));
        Assert.Equal([target], pool.available);
    }

    [Fact]
    public void Only_what_is_seen_can_flash()
    {
        target.FlashOn();
        target.FlashOff();
        Assert.Equal(0, target.flash);
    }
}
