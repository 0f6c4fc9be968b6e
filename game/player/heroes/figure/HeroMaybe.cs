using System.Globalization;
using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>
/// A part that not every hero has. A word such as "?0.25" in its name says what share of them has it; otherwise it is half of them.
/// </summary>
public sealed class HeroMaybe : SeededComponent, MonoHero.IHeroSetup
{
    const float usual = 0.5f;

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        var names = PsdGroup.NamesOf(Object);
        var key = names.FirstOrDefault(static name => name.StartsWith('#')) ?? Name;
        var isAllowed = Get<GenOption>() is not { } option || bank.Accepts(option);
        if (isAllowed && bank.GetBool(key, () => SeedRandom(figure.seed).Float() < Probability(names))) return true;
        Object.SetParent(null);
        Object.Destroy();
        return false;
    }

    float Probability(IReadOnlyList<string> names)
    {
        if (names.FirstOrDefault(static name => name.StartsWith('?')) is not { } word) return usual;
        if (float.TryParse(word.AsSpan(1), CultureInfo.InvariantCulture, out var written)) return written;
        LoggerHelper.Error($"String is too short, {Name}, {word}", isShowStack: false);
        return usual;
    }
}
