using ControlledRandomness;
using SpriteComposing;
using Varnhold.Skerrywar.UI;
using static Varnhold.Skerrywar.HeroGeneration.LooksMemory;

namespace Varnhold.Skerrywar;

// Heads, and what they wear. Parts are chosen from the last one on, so that hair follows the helmet.
static partial class HeroFigures
{
    /// <summary>
    /// What a part needs of the others: that something covers the head, and whether that is a hood, a scarf or a narrow helmet, and whether
    /// both eyes are seen.
    /// </summary>
    const string covered = "Covered", hood = "Hood", scarf = "Scarf", cone = "Cone", eyes = "Eyes", yes = "yes", no = "no";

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

    /// <summary>
    /// The head with all that belongs to it. Heads are a bit larger or smaller, and lean to one side; the twelve of the table don't.
    /// </summary>
    static SceneObject Head()
    {
        var whole = Posed(Pick(head, Part("head-slim", MonoHero.skin), Part("head-broad", MonoHero.skin), Part("head-heavy", MonoHero.skin),
            Jaw("head-long"), Jaw("head-round")));
        whole.Add(Pick(paint, Nothing(weight: 5), Part("paint").For(eyes, yes), Part("scar").For(eyes, yes).With(Mirrored()),
            Part("freckles")));
        whole.Add(In("Alive", Pick(mood, Part("mood-calm", hair), Part("mood-merry", hair), Part("mood-stern", hair),
            Part("mood-sly", hair), Part("mood-wise", hair))));
        whole.Add(In("Dead", new SceneObject("Fallen") { Part("mood-fallen", hair) }));
        string[] beards = ["beard-full", "beard-forked", "beard-plaited", "beard-bushy", "beard-goatee"];
        whole.Add(Pick(beard, [Nothing(weight: 2), Beard(null), .. beards.Select(static name => Beard(name))]));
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
            Part("hood", cloak).For(covered, yes).For(hood, yes), Rare(Armoured("hood-bear").For(hood, yes)), Armoured("helmet-cap"),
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
            Jewel(none), Jewel(none), Jewel(none),    // all have the same chance, so most people have none
            Jewel("ring", Layer("earring-ring.line")), Jewel("drop", Layer("earring-drop.line")),
        });
        return new("Ears") { swapper, Ear(1), Ear(-1) };

        static SceneObject Jewel(string kind, params ReadOnlySpan<SceneObject> layers)
        {
            var jewel = new SceneObject($"{earring} #{kind}") { new Swappable() };
            foreach (var layer in layers) jewel.Add(layer);
            return jewel;
        }
    }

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

    /// <summary>Armour for the head.</summary>
    static SceneObject Armoured(string name) => Part(name).For("Base", "Helmut").For(covered, yes);

    /// <summary>A helmet of steel, and the same one of bronze.</summary>
    static SceneObject[] Forged(string name, string key, string value)
    {
        var golden = Armoured(name).For(metal, "bronze").For(key, value).With(new HeroMaterialChanger { material = bronze });
        return [Armoured(name).For(metal, steel).For(key, value), Rare(golden)];
    }

    static SceneObject Rare(SceneObject option)
    {
        option.GetOrAdd<GenOption>().probability = 0.4f;
        return option;
    }

    static RandomTransform Mirrored() => new() { uniqueSeed = ++seed, flipX = true };

    /// <summary>Gives a part of the head the pose of the whole head.</summary>
    static SceneObject Posed(SceneObject part, params ReadOnlySpan<SceneObject> inner)
    {
        part.Add(new RandomTransform { randomScale = 0.22f, randomRotation = 9 });
        foreach (var child in inner) part.Add(child);
        return part;
    }

    static SceneObject In(string group, SceneObject part) => part.With(new HeroTag { key = group });
}
