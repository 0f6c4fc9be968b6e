using SpriteComposing;
using Varnhold.Skerrywar.UI;
using static Varnhold.Skerrywar.HeroGeneration.LooksMemory;

namespace Varnhold.Skerrywar;

/// <summary>The figure that all heroes are copied from. It has every possible face; each hero keeps one of them.</summary>
static partial class HeroFigures
{
    /// <summary>Side of a portrait's picture, and the space around it, in pixels.</summary>
    const int faceSize = 384, faceMargin = 8, faceCell = faceSize + 2 * faceMargin;

    /// <summary>Side of the square that all parts of a portrait are drawn in.</summary>
    const float faceSide = 2.56f;

    /// <summary>Size of the cell that holds a soldier's colours, in squares each way, and of a square, in pixels on the sheet.</summary>
    const int cellSize = 16, pixelsPerSquare = 2;

    /// <summary>Squares on the sheet each way, as the figures' shader counts them. They are room for 128 heroes.</summary>
    const int sheetSize = 256;

    /// <summary>The cloth of a flag in its picture, in pixels. It is painted finer than it is drawn.</summary>
    const float flagWidth = 424, flagHeight = 208, flagRim = 24, flagPixelsPerUnit = 600;

    /// <summary>How far outlines look for the edge of the cloth. No other picture may lie within that distance.</summary>
    const int flagMargin = 24;

    /// <summary>Size of the picture of a squad, in pixels, and its soldiers: a row in which each stands a bit before the next.</summary>
    const int squadWidth = 720, squadHeight = 144, squadSize = 8;
    const float soldierScale = 1.6f;

    /// <summary>From this class level on a flag has a hem.</summary>
    const int seasoned = 4;

    const string trim = "Trim";

    static readonly Sprite square = new(Texture.White, new(0, 0, 1, 1), Vector2.Zero, 1);
    static readonly Lazy<MonoHero> template = new(Build);
    static int seed, layers;

    /// <summary>The figure itself, which is only copied.</summary>
    public static MonoHero Template => template.Value;

    /// <summary>
    /// The place where figures are made and painted. The colours of all soldiers are on its sheet, so that soldiers of several squads are
    /// drawn together.
    /// </summary>
    public static SceneObject Studio() => new("Heroes")
    {
        new HeroGeneratorUI { monoHeroPrefab = static () => Template }, new AgentTextureBaker(),
        new SpriteComposer { width = sheetSize * pixelsPerSquare, height = sheetSize * pixelsPerSquare }, new ComposedSpriteInitializer(),
    };

    static MonoHero Build()
    {
        SceneObject flag = Picture("Flag", Cloth()), minion = Picture("Minion", Cell()), hero = Picture("Hero", Cell()),
            ground = Picture("Ground", Face()), face = Picture("Face", Face()),
            squad = Picture("Squad", new() { size = new(squadWidth, squadHeight), pivot = new(1, 0), pixelsPerUnit = squadHeight }),
            agents = new("Agents");

        // Flags and rows of soldiers are large, and few are painted at a time. So each has a sheet of its own, as portraits have.
        foreach (var picture in (SceneObject[])[flag, squad])
        {
            var made = picture.Get<ComposedSprite>()!;
            picture.Add(new SpriteComposer { width = (int)made.size.X + 2 * made.margin, height = (int)made.size.Y + 2 * made.margin });
        }

        flag.Add(Layer("flag.light", MonoHero.banner));
        flag.Add(Pick(cloth, [.. Cloths.Select(static name => Option(name,
            Layer(name.Replace("cloth", "flag") + ".shade", MonoHero.banner + shade)))]));
        flag.Add(Layer("flag-trim.light", trim));    // along the pole, finer with each of the first class levels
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
        // He is painted with room for a long spear above him, which no soldier of a row needs
        (soldier.Transform.LocalPosition, soldier.Transform.LocalScale) = (new(0, soldierScale / 2, 0), new(soldierScale));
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
            levelColors =
            [
                new()
                {
                    key = trim, color0 = Palette.oldPaper, color1 = Colour.Hex("c98a5a"), color2 = Colour.Hex("cfd6d2"),
                    color3 = Colour.Hex("f0d9a0"),
                },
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

        // The first copy takes longest. It and the soldiers are made here, since no frame has the time.
        figure.Object.Clone();
        foreach (var soldiers in Soldiers.ofClasses.Values) _ = soldiers.Value;
        return figure;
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
        var layer = new SceneObject(picture) { new SpriteRenderer(Pictures.Named(picture)) { SortingOrder = ++layers } };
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

    static SceneObject With(this SceneObject thing, Component part)
    {
        thing.Add(part);
        return thing;
    }
}
