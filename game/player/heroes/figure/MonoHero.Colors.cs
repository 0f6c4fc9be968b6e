using ControlledRandomness;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.HeroGeneration;

// The colours that parts of the figure follow, and where they come from.
public sealed partial class MonoHero
{
    /// <summary>Brightness of a banner's pattern compared with its cloth, and of the folds in clothes.</summary>
    const float patternTone = 0.86f, foldTone = 0.72f;

    static readonly Colour pale = new(0.9f, 0.9f, 0.9f), paleShade = new(0.77f, 0.77f, 0.77f), faded = new(1, 1, 1, 0.5f);

    /// <summary>A colour that tells the parts which wear it when it changes.</summary>
    [ByValue]
    public class SubscribableColor
    {
        public string key = "";
        public Colour color = Colour.White;

        event Action<Colour>? Changed;

        public void SetColor(Colour value)
        {
            color = value;
            Notify();
        }

        public void Notify() => Changed?.Invoke(color);

        /// <summary>Calls the handler at once, and whenever the colour changes.</summary>
        public void Subscribe(Action<Colour> handler)
        {
            handler(color);
            Changed += handler;
        }

        public void Unsubscribe(Action<Colour> handler) => Changed -= handler;
    }

    /// <summary>A colour that pales when its hero dies.</summary>
    [ByValue]
    public sealed class KeyedColor : SubscribableColor
    {
        /// <summary>Colours for heroes to whom nobody has given one.</summary>
        public Tone[] choices = [];

        /// <summary>Whether the colour is chosen together with the one before, which has as many choices.</summary>
        public bool isPaired;

        /// <summary>The key of another colour, if this one is its shade.</summary>
        public string shadeOf = "";

        /// <summary>The colour while the hero lives.</summary>
        public Colour defaultColor;
    }

    /// <summary>A colour that follows the hero's level.</summary>
    [ByValue]
    public sealed class LevelColor : SubscribableColor
    {
        public Colour color0 = Colour.White, color1 = Colour.White, color2 = Colour.White, color3 = Colour.White;
        public float multiplier = 1;

        Colour multiplyColor => new(multiplier, multiplier, multiplier);

        public Colour Evaluate(int level) =>
            multiplyColor * level switch { 0 => color0, 1 => color1, 2 => color2, 3 => color3, _ => Colour.White };

        public void ApplyLevel(int level) => SetColor(Evaluate(level));
    }

    /// <summary>Draws those colours by chance, once, that nobody has chosen for the hero.</summary>
    void ChooseColors(PropertyBank bank)
    {
        var (chance, choice) = (new Chance(seed), 0);
        foreach (var color in colors)
        {
            if (color.choices.Length == 0) continue;
            if (!color.isPaired) choice = chance.Int(color.choices.Length);
            var tone = color.choices[choice];
            color.defaultColor = bank.GetColor(color.key, () => tone.light);
            if (Array.Find(colors, other => other.shadeOf == color.key) is not { } shade) continue;
            shade.defaultColor = bank.GetColor(shade.key, () => tone.shade);
        }
    }

    /// <summary>Gives banner and clothes the hero's colour, and their pattern a shade of it. With him, it fades.</summary>
    void ColourBanner()
    {
        const string pattern = banner + LooksMemory.shade;
        var cloth = heroRecord!.color;
        var strength = colorTable[dimPattern].color.A;
        colorTable[banner].SetColor(Colour.Lerp(pale, cloth, strength));
        colorTable[pattern].SetColor(Colour.Lerp(paleShade,
            heroRecord.properties.GetColor(pattern, () => Darker(cloth, patternTone)), strength));
    }

    static Colour Darker(Colour color, float tone)
    {
        var (hue, saturation, value) = color.ToHsv();
        return Colour.FromHsv(hue, saturation, value * tone);
    }
}
