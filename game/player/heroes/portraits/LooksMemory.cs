using ControlledRandomness;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Writes a face into a hero's stored properties, and reads it from them.</summary>
public static class LooksMemory
{
    public const string none = "none", fur = "#fur", gender = "Gender";

    // Parts of a face
    public const string cloth = "cloth", head = "head", mood = "mood", hairBehind = "hairBehind", cut = "cut", beard = "beard",
        paint = "paint", helmet = "helmet", cloakCut = "cloakCut", figure = "figure", earring = "earring";

    // Colours; the shade of each has a name of its own
    public const string hair = "Hair", cloak = "Cloak", shade = "Shade";

    /// <summary>The key for what helmets are made of, and the usual answer.</summary>
    public const string metal = "Metal", steel = "steel";

    /// <summary>Stores a face as the hero's own. Nothing of it is left to chance.</summary>
    public static void Remember(this PropertyBank bank, Likeness face)
    {
        bank.AddTag(gender, face.isFemale ? "Female" : "Male");
        bank.AddTag(cloth, face.cloth.pattern);
        bank.AddTag(head, face.head);
        bank.AddTag(mood, face.mood);
        bank.AddTag(hairBehind, face.hairBehind ?? none);
        bank.AddTag(cut, face.cut ?? none);
        bank.AddTag(beard, face.beard ?? none);
        bank.AddTag(paint, face.paint ?? none);
        bank.AddTag(helmet, face.helmet ?? none);
        bank.AddTag(cloakCut, face.cloakCut ?? none);
        bank.AddTag(figure, face.figure ?? none);
        bank.AddTag(earring, none);
        bank.AddTag(metal, steel);
        bank.SetBool(fur, face.hasFur);
        foreach (var part in (ReadOnlySpan<string?>)[face.cut, face.paint, face.helmet]) bank.GetBool($"#{part}FlipX", static () => false);
        bank.GetFloat($"#{head}Scale", static () => 1);
        bank.GetFloat($"#{head}Rotation", static () => 0);
        Remember(bank, MonoHero.skin, face.skin);
        Remember(bank, hair, face.hair);
        Remember(bank, cloak, face.cloak);
        Remember(bank, MonoHero.banner, face.cloth.tone);
    }

    static void Remember(PropertyBank bank, string key, Tone tone)
    {
        bank.SetColor(key, tone.light);
        bank.SetColor(key + shade, tone.shade);
    }

    /// <summary>The face of a hero whose figure exists, or who is in the table.</summary>
    public static Likeness Recall(this PropertyBank bank) => new(Tone(bank, MonoHero.skin), bank.GetTag(head), bank.GetTag(mood))
    {
        cloth = new(Tone(bank, MonoHero.banner), bank.GetTag(cloth)), hair = Tone(bank, hair), cloak = Tone(bank, cloak),
        hairBehind = Part(bank, hairBehind), cut = Part(bank, cut), beard = Part(bank, beard), paint = Part(bank, paint),
        helmet = Part(bank, helmet), cloakCut = Part(bank, cloakCut), figure = bank.OwnFigure(),
        hasFur = bank.GetBool(fur, static () => false), isFemale = bank.TryGetTag(gender, out var sex) && sex == "Female",
    };

    /// <summary>Name of the hero's picture in a battle, if he has one of his own.</summary>
    public static string? OwnFigure(this PropertyBank bank) => Part(bank, figure);

    static Tone Tone(PropertyBank bank, string key) =>
        bank.TryGetColor(key, out var light) && bank.TryGetColor(key + shade, out var dark) ? new(light, dark) : default;

    static string? Part(PropertyBank bank, string key) => bank.TryGetTag(key, out var part) && part != none ? part : null;
}
