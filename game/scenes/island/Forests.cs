namespace Varnhold.Skerrywar;

/// <summary>The plants of the islands.</summary>
static class Forests
{
    static readonly Material needles = new(Shader.Named("tree"), "Pine"), turf = new(Shader.Named("grass"), "Grass"),
        tufts = new Material(Shader.Named("grass"), "Grass tufts").With("_Seasonal", 1);

    /// <summary>Wood that has burnt, and the few needles that came again.</summary>
    static readonly Material coal = Charred("Coal", "38302f", "1f1b1d"), sprouts = Charred("Sprouts", "7f8a4c", "4a4a36");
    static readonly Material blossoms = Leaves("Blossom", "efd3cb", "b98f98"), gold = Leaves("Autumn", "dba65e", "9a5a48");

    /// <summary>Textures whose proportions tell the shader which part of a plant it draws.</summary>
    static readonly Texture pad = new(5, 1) { Name = "Pad" }, stem = new(1, 16) { Name = "Stem" };

    static Material Charred(string name, string above, string below)
    {
        var material = Leaves(name, above, below);
        material.Set("_Bark", Colour.Hex("2b2526"));
        return material;
    }

    static Material Leaves(string name, string above, string below)
    {
        var material = new Material(Shader.Named("tree"), name);
        material.Set("_Blossom", Colour.Hex(above));
        material.Set("_BlossomBelow", Colour.Hex(below));
        return material;
    }

    /// <summary>Plants on every meadow: grass in patches, flowers, and near a rim some pines, in spring one in blossom.</summary>
    public static List<ForestDef> Meadow { get; } =
    [
        Forest("Tufts", new() { density = -0.1f, randomRadius = new(0.8f, 1.2f),
            densityModifiers = [Patches(0.45f, 0.75f, 0.5f), DryLand] }, Plants("tuft-", 4, tufts)),
        Forest("Flowers", new() { density = -0.1f, randomRadius = new(0.8f, 1.2f),
            densityModifiers = [Patches(0.55f, 0.8f, 0.4f), DryLand] }, Plants("flowers-", 3, turf)),
        Forest("Lone pines", new() { density = 0, squadDistance = 0.65f,
            densityModifiers = [Patches(0.25f, 0.6f, 1), NearRim, AwayFromHouses, DryLand] }, Pine(0.8f, 3, needles),
            Pine(1, 3, needles), Pine(1.15f, 4, needles)),
        Forest("Lone blossom", new() { minMonth = 2, maxMonth = 4, density = 0, dominance = 0.25f, squadDistance = 0.65f,
            densityModifiers = [Patches(0.25f, 0.6f, 1), NearRim, AwayFromHouses, DryLand] }, Pine(0.75f, 3, blossoms),
            Pine(0.9f, 3, blossoms)),
    ];

    /// <summary>Plants where nobody walks: pines all year, and others in their season.</summary>
    public static List<ForestDef> Wild { get; } =
    [
        Forest("Pines", new() { density = 0.75f, densityModifiers = [DryLand] }, Pine(0.75f, 2, needles), Pine(0.95f, 3, needles),
            Pine(1.2f, 4, needles)),
        Forest("Blossom", new() { minMonth = 2, maxMonth = 4, density = 0.75f, dominance = 0.4f, densityModifiers = [DryLand] },
            Shedding(Pine(0.7f, 3, blossoms), "petals"), Shedding(Pine(0.85f, 3, blossoms), "petals")),
        Forest("Autumn", new() { minMonth = 8, maxMonth = 10, density = 0.75f, dominance = 0.6f, densityModifiers = [DryLand] },
            Shedding(Pine(0.8f, 2, gold), "leaves"), Shedding(Pine(1, 3, gold), "leaves")),
    ];

    /// <summary>
    /// The plants of a coast that has burnt: every third pine is a black stem, some with a tuft of new needles. Nothing turns golden there.
    /// </summary>
    public static List<ForestDef> BurntMeadow { get; } =
    [
        Meadow[0], Meadow[1],
        Forest("Burnt lone pines", new() { density = 0, squadDistance = 0.65f,
            densityModifiers = [Patches(0.25f, 0.6f, 1), NearRim, AwayFromHouses, DryLand] }, Pine(0.8f, 3, needles),
            Pine(1, 3, needles), Burnt(1.05f, coal)),
    ];

    public static List<ForestDef> BurntWild { get; } =
    [
        Forest("Burnt pines", new() { density = 0.75f, densityModifiers = [DryLand] }, Pine(0.75f, 2, needles), Pine(0.95f, 3, needles),
            Pine(1.2f, 4, needles), Pine(1, 3, needles), Burnt(1.15f, coal), Burnt(0.85f, sprouts)),
        Wild[1],
    ];

    /// <summary>A set of plants by the name that a level gives it: what grows everywhere, and what grows where nobody can walk.</summary>
    public static (List<ForestDef> grasses, List<ForestDef> forests) Named(string name)
    {
        if (name is not ("green" or "burnt" or "bare")) Log.Error($"There are no plants \"{name}\"");
        return name switch
        {
            "burnt" => (BurntMeadow, BurntWild),
            "bare" => (Meadow[..1], []),
            _ => (Meadow, Wild),
        };
    }

    static ForestModifier Patches(float from, float to, float density) =>
        new(ModifierParameter.PerlinNoise, ModifierMode.Add, from, to, 0, density);

    static ForestModifier DryLand => new(ModifierParameter.Height, ModifierMode.Multiply, 0.3f, 0.6f, 0, 1);

    static ForestModifier NearRim => new(ModifierParameter.CliffDistance, ModifierMode.Multiply, 0.4f, 1, 1, 0);

    static ForestModifier AwayFromHouses => new(ModifierParameter.HouseDistance, ModifierMode.Multiply, 0.4f, 0.8f, 0, 1);

    static ForestDef Forest(string name, ForestDef forest, params ReadOnlySpan<SceneObject> trees)
    {
        var root = new SceneObject(name) { forest };
        foreach (var tree in trees) root.Add(tree);
        return forest;
    }

    /// <summary>A black stem, of whose boughs the fire has left little.</summary>
    static SceneObject Burnt(float height, Material rest)
    {
        var tree = new SceneObject($"Burnt pine {height}")
        {
            new Tree { radius = 0.3f * height }, new TreeSearch(),
            new TreeAo { bottom = 0.8f, top = 1.6f, width = 0.7f },
            Part("Stem", new(stem, new(0, 0, 1, 16), new(0.5f, 0), 16 / height), rest),
        };
        foreach (var (at, radius) in ((float, float)[])[(0.52f, 0.21f), (0.8f, 0.12f)])
            tree.Add(Pad("Pad", at * height, radius * height, rest));
        return tree;
    }

    static SceneObject Pad(string name, float height, float radius, Material leaves)
    {
        var grain = 2.5f / radius;
        var part = Part(name, new(pad, new(0, 0, 5, 1), new(0.5f, 0.5f - height * grain), grain), leaves);
        part.Add(new TreeCanopy());
        return part;
    }

    /// <summary>A pine: flat pads on a stem, the widest and lowest at almost half of its height.</summary>
    static SceneObject Pine(float height, int padCount, Material leaves)
    {
        const float lowest = 0.44f, widest = 0.41f, smallest = 0.2f;
        var tree = new SceneObject($"Pine {height}")
        {
            new Tree { radius = widest * height }, new TreeSearch(),
            new TreeAo { bottom = 0.8f, top = 1.6f, width = 0.7f },
            Part("Stem", new(stem, new(0, 0, 1, 16), new(0.5f, 0), 16 / (height * 0.93f)), needles),
        };
        for (var i = 0; i < padCount; i++)
        {
            var up = i / (padCount - 1f);
            tree.Add(Pad($"Pad {i}", Maths.Lerp(lowest, 0.94f, up) * height, Maths.Lerp(widest, smallest, up) * height, leaves));
        }
        return tree;
    }

    /// <summary>Adds the litter that lies around a tree.</summary>
    static SceneObject Shedding(SceneObject tree, string litter)
    {
        var part = Part("Litter", Pictures.Named(litter), turf);
        part.Add(new TreePlaneRotator());
        part.Add(new TreeShadow());
        tree.Add(part);
        return tree;
    }

    static SceneObject[] Plants(string name, int count, Material material)
    {
        const float size = 0.1f;
        var plants = new SceneObject[count];
        for (var i = 0; i < count; i++) plants[i] = new(name) { new Tree { radius = size },
            Part("Picture", Pictures.Named(name + (i + 1)), material) };
        return plants;
    }

    /// <summary>A part of a plant. It is never drawn itself: the island merges the sprites of all parts.</summary>
    static SceneObject Part(string name, Sprite sprite, Material material) =>
        new(name) { new SpriteRenderer(sprite) { Material = material, Enabled = false }, new TreeRandomColor() };
}
