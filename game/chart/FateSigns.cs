namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The signs of an island's fate on the chart: a lamp, a pin and smoke from chimneys where the next battle is, a hero's flag after a
/// victory, fires where the raiders have been.
/// </summary>
sealed class FateSigns
{
    /// <summary>How far the pin reaches above the place where it stands.</summary>
    public const float pinTop = 160;

    const float pinWidth = 112, abovePin = 10;

    /// <summary>What a pin covers that stands at a place.</summary>
    public static Rect PinArea(Vector2 place) => new(place.X - pinWidth / 2, place.Y + abovePin, pinWidth, pinTop - abovePin);

    readonly HearthSmoke smoke = new() { Colour = Palette.paper.WithAlpha(0.85f) };
    readonly SceneObject flag, pin, fires;
    readonly Picture flagCloth;

    public FateSigns()
    {
        lamp = ChartSigns.Light(1050, 720, Palette.glow.WithAlpha(0.8f));
        embers = ChartSigns.Light(520, 440, Palette.ember.WithAlpha(0.6f));
        var pennant = ChartSigns.Picture("pennant.cloth");
        flagCloth = pennant.Get<Picture>()!;
        flag = ChartSigns.Group("Flag", pennant, ChartSigns.Picture("pennant.ink"));
        pin = ChartSigns.Group("Pin", ChartSigns.Picture("pin"));
        fires = ChartSigns.Group("Fires");
        lamp.Active = embers.Active = false;    // until the island has its picture
        Object = ChartSigns.Group("Signs", fires, new("Smoke", new RectTransform()) { smoke }, flag, pin);
    }

    /// <summary>The signs that stand on the island.</summary>
    public SceneObject Object { get; }

    /// <summary>The lights below it.</summary>
    public SceneObject lamp { get; }

    public SceneObject embers { get; }

    /// <summary>How much pointer or focus are on the island, 0 to 1.</summary>
    public float focus { get; set; }

    /// <summary>The colour of the flag.</summary>
    public Colour cloth
    {
        set => flagCloth.Colour = value;
    }

    /// <param name="scale">Units of the chart for a cell of the island.</param>
    /// <param name="next">How much of the signs for the next battle is seen, 0 to 1.</param>
    public void Show(IslandPicture picture, float scale, float next, float won, float lost)
    {
        const float roofHeight = 0.75f, bobbing = 7;
        var (growth, time) = (scale / picture.scale, (float)Time.RealNow);
        Light(lamp, Math.Max(next, focus * 0.75f));
        Light(embers, lost);
        smoke.Object.Active = next > 0.01f;
        smoke.RendererColour = Colour.White.WithAlpha(next);
        smoke.growth = growth;
        smoke.chimneys = picture.roofs;
        while (fires.Children.Count < picture.roofs.Length) fires.Add(ChartSigns.Group("Fire", ChartSigns.Picture("blaze")));
        for (var i = 0; i < picture.roofs.Length; i++)
        {
            var flicker = 1 + 0.07f * MathF.Sin(time * 9 + i * 2);
            Put(fires.Children[i], picture.roofs[i] * growth - new Vector2(0, roofHeight * scale), lost * flicker);
        }
        Put(flag, picture.summit * growth, won);
        Put(pin, picture.top * growth + new Vector2(0, abovePin + bobbing * MathF.Sin(time * 2.4f)), next);
    }

    static void Light(SceneObject light, float strength)
    {
        light.Active = strength > 0.01f;
        light.Get<SoftLight>()!.RendererColour = Colour.White.WithAlpha(strength);
    }

    static void Put(SceneObject sign, Vector2 place, float size)
    {
        sign.Active = size > 0.01f;
        if (!sign.Active) return;
        sign.Transform.LocalPosition = place.WithZ();
        sign.Transform.LocalScale = new(size);
    }
}
