using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.HeroGeneration;

// The colours that parts of the figure follow.
public sealed partial class MonoHero
{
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
}
