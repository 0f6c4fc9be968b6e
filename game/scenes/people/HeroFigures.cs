using ControlledRandomness;
using SpriteComposing;
using Varnhold.Skerrywar.UI;
using static Varnhold.Skerrywar.HeroGeneration.LooksMemory;

namespace Varnhold.Skerrywar;

/// <summary>The figure that all heroes are copied from. It has every possible face; each hero keeps one of them.</summary>
static class HeroFigures
{
    /// <summary>Side of a portrait's picture, and the space around it, in pixels.</summary>
    const int faceSize = 384, faceMargin = 8, faceCell = faceSize + 2 * faceMargin;

    /// <summary>Side of the square that all parts of a portrait are drawn in.</summary>
    const float faceSide = 2.56f;

    /// <summary>Size of the cell that holds a soldier's colours, in squares each way, and of a square, in pixels on the sheet.</summary>
    const int cellSize = 16, pixelsPerSquare = 8;

    /// <summary>The cloth of a flag in its picture, in pixels. It is painted finer than it is drawn.</summary>
    const float flagWidth = 424, flagHeight = 208, flagRim = 24, flagPixelsPerUnit = 600;

    /// <summary>How far outlines look for the edge of the cloth. No other picture may lie within that distance.</summary>
    const int flagMargin = 24;

    /// <summary>Size of the picture of a squad, in pixels, and its soldiers: a row in which each stands a bit before the next.</summary>
    const int squadWidth = 720, squadHeight = 144, squadSize = 8;

    /// <summary>
    /// What a part needs of the others: that something covers the head, and whether that is a hood, a scarf or a narrow helmet, and whether
    /// both eyes are seen.
    /// </summary>
    const string covered = "Covered", hood = "Hood", scarf = "Scarf", cone = "Cone", eyes = "Eyes", yes = "yes", no = "no";

    /// <summary>From this class level on a flag has a hem.</summary>
    const int seasoned = 4;

    static readonly Sprite square = new(Texture.White, new(0, 0, 1, 1), Vector2.Zero, 1);
    static readonly Material bronze = new Material(Shader.Named("plain"), "Bronze").Switch("_BLENDED").Switch("_BRONZE");

    /// <summary>Colours of skin and hair that are seen together, for heroes whom no table knows.</summary>
    static readonly (Tone skin, Tone hair)[] complexions =
    [
        (Palette.paleSkin, Palette.fairHair), (Palette.paleSkin, Palette.redHair), (Palette.paleSkin, Palette.brownHair),
        (Palette.paleSkin, Palette.whiteHair), (Palette.rosySkin, Palette.fairHair), (Palette.rosySkin, Palette.redHair),
        (Palette.rosySkin, Palette.brownHair), (Palette.rosySkin, Palette.greyHair), (Palette.tannedSkin, Palette.brownHair),
        (Palette.tannedSkin, Palette.blackHair), (Palette.tannedSkin, Palette.greyHair), (Palette.brownSkin, Palette.blackHair),
        (Palette.brownSkin, Palette.greyHair), (Palette.darkSkin, Palette.blackHair), (Palette.darkSkin, Palette.whiteHair),
    ];

    static readonly Lazy<MonoHero> template = new(Build);
    static int seed;

    /// <summary>The figure itself, which is only copied.</summary>
    public static MonoHero Template => template.Value;

    /// <summary>The place where figures are made and painted.</summary>
    public static SceneObject Studio() => new("Heroes")
    {
        new HeroGeneratorUI { monoHeroPrefab = static () => Template }, new AgentTextureBaker(), new SpriteComposer(),
        new ComposedSpriteInitializer(),
    };

    static MonoHero Build()
    {
        SceneObject flag = Picture("Flag", Cloth()), minion = Picture("Minion", Cell()), hero = Picture("Hero", Cell()),
            ground = Picture("Ground", Face()), face = Picture("Face", Face()),
            squad = Picture("Squad", new() { size = new(squadWidth, squadHeight), pivot = new(1, 0), pixelsPerUnit = squadHeight }),
            agents = new("Agents");

        flag.Add(Layer("flag.light", MonoHero.banner));
        flag.Add(Pick(cloth, [.. Cloths.Select(static name => Option(name,
            Layer(name.Replace("cloth", "flag") + ".shade", MonoHero.banner + shade)))]));
        var hem = Layer("flag-hem.line");
        hem.Add(new HeroLevelDependent { minLevel = seasoned - 1, maxLevel = int.MaxValue });
        flag.Add(hem);

        foreach (var colours in (SceneObject[])[minion, hero])
        {
            colours.Add(Square(0, 0, 4, 8, MonoHero.fold));
            colours.Add(Square(4, 0, 12, 8, MonoHero.banner));
        }
        hero.Add(Square(0, 8, 8, 8, hair));
        hero.Add(Square(8, 8, 8, 8, MonoHero.skin));

        var soldier = new SceneObject("Soldier") { new AgentRecursiveSprite() };
        soldier.Transform.LocalPosition = new(0, 0.5f, 0);
        var pattern = new SceneObject("Pattern") { soldier };
        pattern.Active = false;    // the pattern is seen only in the row of soldiers
        squad.Add(pattern);
        squad.Add(new SceneObject("Row")
        {
            new SpriteRenderReference
            {
                reference = pattern.Transform, count = squadSize, width = squadWidth / (float)squadHeight - 0.5f, offset = 0.8f,
            },
        });

        ground.Add(Layer("cloth.light", MonoHero.banner));
        ground.Add(Pick(cloth, [.. Cloths.Select(static name => Option(name, Layer(name + ".shade", MonoHero.banner + shade)))]));

        face.Add(Posed(new SceneObject("Behind #" + head), Pick(hairBehind, Nothing(), Part("hair-long", hair),
            Part("hair-mane", hair).For(hood, no))));
        face.Add(Pick(cloakCut, Part("cloak", cloak), Part("cloak-hemmed", cloak)));
        face.Add(new SceneObject(fur + " ?0.3") { new HeroMaybe { uniqueSeed = ++seed }, Layer("fur.line") });
        foreach (var layer in Layers("neck", MonoHero.skin)) face.Add(layer);
        face.Add(Head());
        face.Add(Pick(gender, Option("Male"), Option("Female")));    // the last one is chosen first, and others follow it

        var figure = new MonoHero
        {
            bannerSpriteGen = flag.Get<ComposedSprite>()!, agentSpriteMinionGen = minion.Get<ComposedSprite>()!,
            agentSpriteHeroGen = hero.Get<ComposedSprite>()!,
            iconHead = face.Get<ComposedSprite>()!, iconBackground = ground.Get<ComposedSprite>()!,
            squadSpriteGen = squad.Get<ComposedSprite>()!, defaultMinionPrefab = Soldiers.Recruit(SoldierKind.militia),
            agentContainer = agents.Transform,
            colors =
            [
                new() { key = MonoHero.skin, choices = [.. complexions.Select(static person => person.skin)] },
                new() { key = hair, choices = [.. complexions.Select(static person => person.hair)], isPaired = true },
                new() { key = cloak, choices = [Palette.linen, Palette.iron, Palette.leather, Palette.loden, Palette.brick] },
                new() { key = MonoHero.skin + shade, shadeOf = MonoHero.skin }, new() { key = hair + shade, shadeOf = hair },
                new() { key = cloak + shade, shadeOf = cloak },
            ],
            simpleColors = [new() { key = MonoHero.banner + shade }, new() { key = MonoHero.fold }],
        };
        _ = new SceneObject("Hero figure")
        {
            figure, flag, minion, hero, squad, agents,

            // Portraits are large, and are painted anew when somebody falls. So each hero has a sheet of his own for them.
            new SceneObject("Portrait") { new SpriteComposer { width = 2 * faceCell, height = faceCell }, ground, face },
        };
        figure.Object.Active = false;    // only the pictures of this figure are ever seen
        figure.Object.Clone();    // the first copy takes longest, so it is made here
        return figure;
    }

    /// <summary>
    /// The head with all that belongs to it. Heads are a bit larger or smaller, and lean to one side; the twelve of the table don't.
    /// </summary>
    static SceneObject Head()
    {
        var whole = Posed(Pick(head, Part("head-slim", MonoHero.skin), Part("head-broad", MonoHero.skin), Part("head-heavy", MonoHero.skin),
            Jaw("head-long"), Jaw("head-round")));
        whole.Add(Pick(paint, Nothing(weight: 5), Part("paint").For(eyes, yes), Part("scar").For(eyes, yes).With(Mirrored()),
            Part("freckles")));
        whole.Add(In("Alive", Pick(mood, Part("mood-calm", hair), Part("mood-merry", hair), Part("mood-stern", hair), Part("mood-sly", hair),
            Part("mood-wise", hair))));
        whole.Add(In("Dead", new SceneObject("Fallen") { Part("mood-fallen", hair) }));
        whole.Add(Pick(beard, [Nothing(weight: 2), Beard(null),
            .. ((string[])["beard-full", "beard-forked", "beard-plaited", "beard-bushy", "beard-goatee"]).Select(static name => Beard(name))]));
        whole.Add(Earrings());
        whole.Add(Pick(cut, Nothing(weight: 3).For(covered, yes), Nothing().For(gender, "Male"),
            Part("hair-braids", hair).For(covered, yes).For(gender, "Female"), Part("hair-short", hair).For(cone, no),
            Part("hair-parted", hair).For(covered, no), Part("hair-fringe", hair).For(covered, no),
            Part("hair-crest", hair).For(covered, no), Part("hair-curls", hair).For(covered, no),
            Part("hair-knot", hair).For(covered, no).For(scarf, no),
            Part("hair-plait", hair).For(covered, no).For(gender, "Female").With(Mirrored())));
        whole.Add(Pick(helmet, [Nothing(weight: 6).For(covered, no), Part("helmet-band").For(covered, no),
            Part("eyepatch").For(covered, no).For(eyes, no).With(Mirrored()),
            Part("kerchief", cloak).For(covered, no).For(scarf, yes).For(gender, "Female").With(Mirrored()),
            Part("hood", cloak).For(covered, yes).For(hood, yes), Armoured("hood-bear").For(hood, yes), Armoured("helmet-cap"),
            .. Forged("helmet-spire", cone, yes), .. Forged("helmet-kettle", cone, yes), .. Forged("helmet-mask", eyes, no),
            .. Forged("helmet-boar", cone, no)]));
        return whole;
    }

    /// <summary>A head with another jaw than most. It is moved so that the chin is where it belongs.</summary>
    static SceneObject Jaw(string name)
    {
        var jaw = Part(name, MonoHero.skin).With(new HeroChinOffset { chinY = Pictures.Named("head-slim.light").Bounds.Y });
        jaw.Get<PsdGroup>()!.area = Pictures.Named(name + ".light").Bounds;
        return jaw;
    }

    /// <summary>Two rings or none. Both ears are slots of the same kind, so they get the same one.</summary>
    static SceneObject Earrings()
    {
        SceneObject Ear(float side)
        {
            var ear = new SceneObject(earring + " placeholder") { new Swappable() };
            ear.Transform.LocalScale = new(side, 1, 1);
            return ear;
        }
        var swapper = new SpriteSwapper();
        swapper.Collect(new("Jewels")
        {
            Jewel(none), Jewel(none), Jewel("ring", Layer("earring-ring.line")), Jewel("drop", Layer("earring-drop.line")),
        });
        return new("Ears") { swapper, Ear(1), Ear(-1) };

        static SceneObject Jewel(string kind, params ReadOnlySpan<SceneObject> layers)
        {
            var jewel = new SceneObject($"{earring} #{kind}") { new Swappable() };
            foreach (var layer in layers) jewel.Add(layer);
            return jewel;
        }
    }

    static IEnumerable<string> Cloths =>
        Pictures.In("portraits").Sprites.Select(static sprite => sprite.Name.Split('.')[0])
            .Where(static name => name.StartsWith("cloth-", StringComparison.Ordinal));

    static SceneObject Picture(string name, ComposedSprite picture) => new(name) { picture };

    static ComposedSprite Cloth() => new()
    {
        size = new(flagWidth, flagHeight), pivot = new(0, 1), border = new(flagRim, 0, 0, flagRim), pixelsPerUnit = flagPixelsPerUnit,
        margin = flagMargin,
    };

    static ComposedSprite Cell() => new()
    {
        size = new(cellSize * pixelsPerSquare), pivot = Vector2.Zero, pixelsPerUnit = pixelsPerSquare, alignment = pixelsPerSquare,
        margin = 0,
    };

    static ComposedSprite Face() => new()
    {
        size = new(faceSize), pixelsPerUnit = faceSize / faceSide, margin = faceMargin,
    };

    static SceneObject Square(int x, int y, int width, int height, string colour)
    {
        var made = new SceneObject(colour) { new SpriteRenderer(square), new HeroColoredImage { key = colour } };
        (made.Transform.LocalPosition, made.Transform.LocalScale) = (new(x, y, 0), new(width, height, 1));
        return made;
    }

    /// <param name="colour">The colour; as drawn if there is none.</param>
    static SceneObject Layer(string picture, string? colour = null)
    {
        var layer = new SceneObject(picture) { new SpriteRenderer(Pictures.Named(picture)) };
        if (colour is not null) layer.Add(new HeroColoredImage { key = colour });
        return layer;
    }

    static IEnumerable<SceneObject> Layers(string part, string? colour)
    {
        if (Pictures.Has(part, "light")) yield return Layer(part + ".light", colour);
        if (Pictures.Has(part, "shade")) yield return Layer(part + ".shade", colour + shade);
        if (Pictures.Has(part, "line")) yield return Layer(part + ".line");
    }

    static SceneObject Part(string name, string? colour = null) => Option(name, [.. Layers(name, colour)]);

    static SceneObject Beard(string? name)
    {
        var beard = Part(name ?? "moustache", hair);
        if (name is not null)
            foreach (var layer in Layers("moustache", hair)) beard.Add(layer);
        return beard.For(gender, "Male");
    }

    static SceneObject Nothing(float weight = 1) => Option(none).With(new GenOption { probability = weight });

    /// <summary>Lets an option be chosen only together with those that say the same.</summary>
    static SceneObject For(this SceneObject option, string key, string value)
    {
        option.GetOrAdd<GenOption>().tags.Add(new(key, value));
        return option;
    }

    /// <summary>A piece for heroes with heavy armour, who wear one of these.</summary>
    static SceneObject Armoured(string name) => Part(name).For("Base", "Helmut").For(covered, yes);

    /// <summary>A helmet of steel, and the same one of bronze.</summary>
    static SceneObject[] Forged(string name, string key, string value)
    {
        var golden = Armoured(name).For(metal, "bronze").For(key, value).With(new HeroMaterialChanger { material = bronze });
        golden.Get<GenOption>()!.probability = 0.4f;
        return [Armoured(name).For(metal, steel).For(key, value), golden];
    }

    static RandomTransform Mirrored() => new() { uniqueSeed = ++seed, flipX = true };

    /// <summary>Gives a part of the head the pose of the whole head.</summary>
    static SceneObject Posed(SceneObject part, params ReadOnlySpan<SceneObject> inner)
    {
        part.Add(new RandomTransform { randomScale = 0.22f, randomRotation = 9 });
        foreach (var child in inner) part.Add(child);
        return part;
    }

    static SceneObject Option(string name, params ReadOnlySpan<SceneObject> layers)
    {
        var option = new SceneObject(name) { new PsdGroup { names = ["#" + name] } };
        foreach (var layer in layers) option.Add(layer);
        return option;
    }

    static SceneObject Pick(string key, params ReadOnlySpan<SceneObject> options)
    {
        var pick = new SceneObject("#" + key) { new HeroPick { uniqueSeed = ++seed } };
        foreach (var option in options) pick.Add(option);
        return pick;
    }

    static SceneObject In(string group, SceneObject part) => part.With(new HeroTag { key = group });

    static SceneObject With(this SceneObject thing, Component part)
    {
        thing.Add(part);
        return thing;
    }
}
