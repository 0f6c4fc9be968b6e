using Tests.Islands;
using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class SpriteMeshTests : NavMeshTest
{
    /// <summary>Two units wide and one high, standing on its lower edge, in the right half of its texture.</summary>
    readonly Sprite sprite = new(new Texture(8, 2), new(4, 0, 4, 2), new(0.5f, 0), 2);
    readonly Material material = new(Shader.Named("plain"), "Paint");

    SpriteRenderer Put(Vector3 place, Vector3 scale, Material? other = null, Sprite? picture = null)
    {
        var renderer = new SpriteRenderer(picture ?? sprite) { Material = other ?? material };
        var thing = new SceneObject("Thing") { renderer };
        thing.Transform.Position = place;
        thing.Transform.LocalScale = scale;
        scene.Add(thing);
        return renderer;
    }

    [Theory]
    [InlineData(false, false, 0.5f, 0)]
    [InlineData(true, false, 1, 0)]
    [InlineData(true, true, 1, 1)]
    public void Upright_sprites_keep_their_foot_and_carry_their_size(bool flipX, bool flipY, float u, float v)
    {
        var renderer = Put(new(5, 6, 7), new(2, 3, 1));
        (renderer.FlipX, renderer.FlipY) = (flipX, flipY);
        var quads = new SpriteQuadMesh(2);
        quads.SetVerts(1, new(renderer));
        var corner = quads.mesh.Vertices[4];
        Assert.Equal((new(5, 6, 7), Vector3.UnitX, new Vector2(-2, 0), new Vector2(u, v)),
            (corner.Position, corner.Normal, corner.Uv1, corner.Uv0));
        Assert.Equal(new Vector2(2, 3), quads.mesh.Vertices[7].Uv1);
        Assert.Equal([4, 5, 6, 6, 5, 7], quads.mesh.Indices[6..].ToArray());
    }

    [Fact]
    public void Lying_sprites_follow_the_ground_and_end_at_its_rim()
    {
        var ground = Ground(["##"], (x, _) => x * 0.1f);
        var renderer = Put(new(1, 0.1f, 0.5f), Vector3.One);
        renderer.Transform.LocalEuler = new(90, 0, 0);
        renderer.Colour = new(1, 1, 1, 0);
        var quads = new SpriteQuadMesh(1);
        quads.SetVerts(0, new(renderer, On(ground, 1, 0.5f)));
        foreach (var corner in quads.mesh.Vertices)
        {
            Assert.Equal(corner.Position.X * 0.1f, corner.Position.Y, 2);
            Assert.InRange(corner.Position.Z, 0, 1.5f);
            Assert.Equal((Vector2.Zero, 127), (corner.Uv1, corner.Colour.A));
        }
    }

    [Fact]
    public void Sprites_of_one_look_become_one_mesh()
    {
        var outlined = new Material(Shader.Named("grass"), "Bush");
        outlined.Set("_Mirror", 0f);
        Material[] looks = [material, material, outlined, new(Shader.Named("grass"), "Sunflower")];
        foreach (var look in looks) Put(default, Vector3.One, look).Object.Add(new MergeableSprite());
        var root = new SceneObject("Root") { new SpriteMerger() };
        foreach (var thing in scene.Roots.Where(thing => thing.Name == "Thing").ToArray()) root.Add(thing);
        scene.Add(root);

        var merger = root.Get<SpriteMerger>()!;
        merger.Merge(root.Transform, SpriteMerger.CleanupMode.destroyObject);
        Assert.Equal([8, 4, 4], merger.mergers.Select(merged => merged.mesh.VertexCount));
        Assert.Equal([1, 3, 1], merger.mergers.Select(merged => merged.Get<MeshRenderer>()!.Materials.Length));
        Assert.Equal(3, root.Children.Count);
    }

    [Fact]
    public void A_batched_sprite_shows_what_its_renderer_holds()
    {
        var renderer = Put(default, new(-1, 2, 1));
        var batched = renderer.Object.Add<BatchedSprite>();
        var drawn = batched.GetBelow<MeshRenderer>()!;
        Assert.False(renderer.Enabled);
        Assert.Equal(new Vector2(1, 0), drawn.Mesh!.Vertices[0].Uv1);

        batched.color = new(1, 0, 0);
        batched.sprite = new(new Texture(4, 4));
        var seen = new PropertyBlock();
        drawn.GetProperties(seen);
        Assert.Equal((batched.sprite.Texture, (byte)0), (seen.GetTexture("_MainTex"), drawn.Mesh.Vertices[0].Colour.G));

        var mirrored = new Material(Shader.Named("plain"), "Water");
        mirrored.Set("_Mirror", 0f);
        batched.material = mirrored;
        Assert.Equal(mirrored, drawn.Material);
    }
}
