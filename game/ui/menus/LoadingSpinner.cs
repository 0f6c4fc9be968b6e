namespace Varnhold.Skerrywar.UI;

/// <summary>Tells that something is under way: a ring of dots that swell one after the other, and tick.</summary>
public sealed class LoadingSpinner : Component
{
    const int count = 8;
    const float speed = 4, longestFrame = 0.1f;

    /// <summary>Size of a dot at each moment of its round.</summary>
    public Curve curve = Curve.Soft((0, 0), (0.6f, 1), (2.5f, 0));

    public AudioEventReference tickAudio = "UI/Menu/GenerateTick";

    /// <summary>Size of the smallest and of the largest dot, as parts of their place.</summary>
    public float minFraction = 0.4f, maxFraction = 1;

    SceneObject[] elements = [];
    float phase;

    public static SceneObject Build(RectTransform place, bool isSilent = false)
    {
        var spinner = new LoadingSpinner();
        if (isSilent) spinner.tickAudio = AudioEventReference.none;
        var ring = new SceneObject("Spinner", place) { spinner };
        var (radius, dot) = (place.SizeDelta.X * 0.37f, place.SizeDelta.X * 0.28f);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            ring.Add(new SceneObject("Dot", new RectTransform { SizeDelta = new(dot), AnchoredPosition = new Vector2(sin, cos) * radius })
            {
                new RoundedBox
                {
                    Radius = RoundedBox.Round, Colour = Palette.paper, Line = 4, LineColour = Palette.ink, CatchesPointer = false,
                },
            });
        }
        return ring;
    }

    protected override void OnCreate() => elements = [.. Object.Children];

    protected override void OnUpdate()
    {
        var step = Math.Min(Time.RealDelta, longestFrame) * speed;
        phase += step;
        for (var i = 0; i < elements.Length; i++)
        {
            var blend = curve.At((phase + elements.Length - i) % elements.Length);
            elements[i].Transform.LocalScale = new(new Vector2(Maths.Lerp(minFraction, maxFraction, blend)), 1);
        }
        if (Maths.Round(phase) != Maths.Round(phase - step)) UiSounds.Post(tickAudio);
    }
}
