using Varnhold.Skerrywar.Flag;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>The colours that squads wear, and the flags that their heroes carry.</summary>
static class Banners
{
    const int side = 256, cell = 16;

    static readonly Texture sheet = new(side, side) { Name = "Cloth", Filter = TextureFilter.Point };
    static readonly Dictionary<(Colour, Colour), Sprite> parts = [];
    static readonly Material cloth = new(Shader.Named("flag"), "Flag"), ray = new(Shader.Named("ray"), "Ray");
    static readonly Material dyed = new Material(Shader.Named("ship"), "Dyed").With("_Dyed", 1);

    /// <summary>The pole at each level: it gets its rings together with the blade.</summary>
    static readonly List<Sprite> poles = [.. Enumerable.Repeat(Pictures.Named("pole"), 3), Pictures.Named("pole-ringed")];

    /// <summary>What a pole ends in at each level: from the fourth on a silver blade, from the seventh on a larger one of gold.</summary>
    static readonly Mesh[] tips = [new(), new(), new(), .. Enumerable.Repeat(Tip(0.1f), 3), Tip(0.15f)];
    static readonly Colour[] metals = [.. Enumerable.Repeat(Colour.Hex("cfd6d2"), 6), Colour.Hex("f2b233")];

    /// <summary>What sits on top of a pole: a bead, a ring or a knot. White, since it is dyed like the hero's clothes.</summary>
    static readonly Mesh[] beads =
    [
        Turned("Bead", Colour.White, sides: 8, (-0.026f, 0.01f), (-0.012f, 0.027f), (0.012f, 0.027f), (0.026f, 0.01f), (0.026f, 0)),
        Turned("Ring", Colour.White, sides: 8, (-0.016f, 0.026f), (-0.008f, 0.037f), (0.008f, 0.037f), (0.016f, 0.026f), (0.016f, 0)),
        Turned("Knot", Colour.White, sides: 4, (-0.03f, 0.01f), (0, 0.036f), (0.03f, 0.01f), (0.03f, 0)),
    ];

    /// <summary>A blade with four edges.</summary>
    static Mesh Tip(float height) =>
        Turned("Tip", Colour.White, sides: 4, (0, 0), (height * 0.35f, height * 0.28f), (height, 0));

    /// <summary>A body as if turned on a lathe, in a slightly larger dark one that is seen from inside: its outline.</summary>
    /// <param name="profile">Height and radius of each edge, from below.</param>
    static Mesh Turned(string name, Colour colour, int sides, params ReadOnlySpan<(float height, float radius)> profile)
    {
        const float outline = 0.012f;
        var mesh = new Mesh { Name = name };
        var widest = 0;
        for (var i = 1; i < profile.Length; i++)
            if (profile[i].radius > profile[widest].radius) widest = i;
        var middle = new Vector3(0, profile[widest].height, 0);
        for (var edge = 1; edge < profile.Length; edge++)
            for (var side = 0; side < sides; side++)
            {
                var (low, high) = (profile[edge - 1], profile[edge]);
                Vector3[] corners = [Corner(low, side), Corner(low, side + 1), Corner(high, side + 1), Corner(high, side)];
                var outwards = corners[0] + corners[1] + corners[2] + corners[3] - 4 * middle;
                LongshipShape.Face(mesh, colour, outwards, corners);
                var shell = Array.ConvertAll(corners, corner => corner + (corner - middle).Normalised() * outline);
                LongshipShape.Face(mesh, Palette.ink, -outwards, shell);
            }
        return mesh;

        Vector3 Corner((float height, float radius) edge, int side) =>
            new Vector3(0, edge.height, 0) + Vector3.Transform(new(edge.radius, 0, 0), Maths.Euler(0, 360f / sides * side, 0));
    }

    /// <summary>
    /// A cell of the sheet from which the pictures of soldiers take the colours of their clothes: light and shade, side by side. Can be
    /// called from any thread.
    /// </summary>
    public static Sprite Part(Colour light, Colour shade)
    {
        lock (parts)
        {
            if (parts.TryGetValue((light, shade), out var known)) return known;
            var (row, column) = Math.DivRem(parts.Count, side / cell);
            if (row >= side / cell) throw new InvalidOperationException($"There is no room for more than {parts.Count} cloths");
            // The upper half stays empty: hair and skin have the same colours for all.
            for (var y = 0; y < cell / 2; y++)
                for (var x = 0; x < cell; x++) sheet[column * cell + x, row * cell + y] = x < cell / 4 ? shade : light;
            sheet.Changed();
            return parts[(light, shade)] = new(sheet, new(column * cell, row * cell, cell, cell), new(0.5f));
        }
    }

    /// <summary>The flag that a hero carries on his back: always a bit to the left, and behind him.</summary>
    /// <param name="size">Size of the hero. All flags are equally large.</param>
    public static SceneObject Flag(float size)
    {
        const float clothHeight = 1.115f, poleLength = 1.14f, beadHeight = 0.045f;
        return new("Back")
        {
            new Billboard { stretchHeight = false },
            At(new(-0.08f, 0, 0.15f), new("Flag", GameLayers.enBodies.number)
            {
                new FlagPole(), new SpriteRenderer(Pictures.Named("pole")) { Material = Figures.figure, Colour = Figures.unhurt },
                new BatchedSprite(), new LevelSprite { levelSprites = poles },
                At(new(0, poleLength / size, -0.01f), Twig()),
                At(new(0, clothHeight / size, 0), new("Cloth", GameLayers.standards.number)
                {
                    new FlagPhysics { length = 1.4f }, new FlagMesh(), new MeshRenderer { Material = cloth },
                    new SceneObject("Touch", GameLayers.standards.number) { new BoxCollider { Trigger = true }, new Selectable() },
                }),
                At(new(0, (poleLength + beadHeight * 0.7f) / size, 0), new("Bead", GameLayers.standards.number)
                {
                    new RandomMesh { meshes = beads }, new BodyColoredMesh(), new MeshRenderer(beads[0], dyed),
                }),
                At(new(0, (poleLength + beadHeight * 1.2f) / size, 0), new("Tip", GameLayers.standards.number)
                {
                    new LevelMesh { meshesByLevel = tips }, new LevelColorer { colorsByLevel = metals }, new MeshRenderer(tips[0], dyed),
                }),
            }),
        };
    }

    /// <summary>A green twig, which a squad ties to its pole until it has been trained for the first time.</summary>
    static SceneObject Twig()
    {
        var leaves = new SceneObject("Leaves", GameLayers.enBodies.number)
        {
            new SpriteRenderer(Pictures.Named("green-twig")) { Material = Figures.figure, Colour = Figures.unhurt }, new BatchedSprite(),
        };
        leaves.Active = false;
        var level = new LevelEvent();
        level.events[1].Bind(leaves, static leaves => leaves.Active = true);
        level.events[2].Bind(leaves, static leaves => leaves.Active = false);
        return new("Twig") { level, leaves };
    }

    /// <summary>The light on a soldier whose squad was chosen. It is not reflected in the water.</summary>
    public static SceneObject Ray() => new("Ray", GameLayers.background.number) { new Godray(), new MeshRenderer { Material = ray } };

    static SceneObject At(Vector3 place, SceneObject thing)
    {
        thing.Transform.LocalPosition = place;
        return thing;
    }
}
