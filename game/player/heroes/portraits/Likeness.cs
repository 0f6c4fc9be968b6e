namespace Varnhold.Skerrywar.UI;

/// <summary>What somebody looks like, as parts that all fit each other. Only the skin is always there.</summary>
/// <remarks>
/// The parts are the pictures in <c>content/pictures/portraits</c>. They share one square with the eyes in one place. Heroes who stand side
/// by side should differ in at least three parts.
/// </remarks>
public readonly record struct Likeness(Tone skin, string head, string mood)
{
    public Cloth cloth { get; init; }
    public Tone hair { get; init; }
    public string? hairBehind { get; init; }
    public string? cut { get; init; }
    public string? beard { get; init; }
    public string? paint { get; init; }
    public string? helmet { get; init; }

    /// <summary>Colour of the cloak, and of a hood.</summary>
    public Tone cloak { get; init; }

    public string? cloakCut { get; init; }
    public bool hasFur { get; init; }
    public bool isFemale { get; init; }

    /// <summary>Name of the picture that shows this hero in a battle. Without one he looks like any soldier, in his own colours.</summary>
    public string? figure { get; init; }

    /// <summary>A hero who fell is pale and has shut his eyes. Remembered, he has lost his colours.</summary>
    public Likeness As(HeroLifeState state) => state switch
    {
        HeroLifeState.Killed => this with { skin = Palette.pallor, mood = "mood-fallen" },
        HeroLifeState.Memorial => this with
        {
            skin = Palette.pallor,
            hair = Palette.pallor,
            cloak = Palette.pallor,
            cloth = cloth with { tone = Palette.pallor },
            mood = "mood-fallen",
        },
        _ => this,
    };
}
