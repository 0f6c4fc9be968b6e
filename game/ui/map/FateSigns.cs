namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The signs of an island's fate on the chart: a lamp, a pin, smoke from chimneys and the player's ship where the next battle is, a hero's
/// flag after a victory, fires where the raiders have been.
/// </summary>
sealed class FateSigns
{
    readonly HearthSmoke smoke = new() { Colour = Palette.paper.WithAlpha(0.85f) };
    readonly SceneObject flag, pin, ship, fires;

    /// <param name="cloth">The colour of the flag.</param>
    public FateSigns(Colour cloth)
    {
        lamp = ChartSigns.Light(1150, 780, Palette.glow.WithAlpha(0.8f));
        embers = ChartSigns.Light(520, 440, Palette.ember.WithAlpha(0.6f));
        flag = ChartSigns.Group("Flag", ChartSigns.Picture("pennant.cloth", cloth), ChartSigns.Picture("pennant.ink"));
        pin = ChartSigns.Group("Pin", ChartSigns.Picture("pin"));
        ship = ChartSigns.Group("Ship", ChartSigns.Ship("longship-own", default, 0.56f));
        fires = ChartSigns.Group("Fires");
        Object = ChartSigns.Group("Signs", fires, new("Smoke", new RectTransform()) { smoke }, flag, pin, ship);
    }

    /// <summary>The signs that stand on the island.</summary>
    public SceneObject Object { get; }

    /// <summary>The lights below it.</summary>
    public SceneObject lamp { get; }

    public SceneObject embers { get; }

    /// <param name="scale">Units of the chart for a cell of the island.</param>
    /// <param name="harbour">Where the player's ship lies.</param>
    /// <param name="next">How much of the signs for the next battle is seen, 0 to 1.</param>
    public void Show(IslandPicture picture, float scale, Vector2 harbour, float next, float won, float lost)
    {
        const float roofHeight = 0.75f, abovePin = 10, bobbing = 7;
        var (growth, time) = (scale / picture.scale, (float)Time.RealNow);
        Light(lamp, next);
        Light(embers, lost);
        smoke.RendererColour = Colour.White.WithAlpha(next);
        smoke.chimneys = Array.ConvertAll(picture.roofs, roof => roof * growth);
        while (fires.Children.Count < picture.roofs.Length) fires.Add(ChartSigns.Group("Fire", ChartSigns.Picture("blaze")));
        for (var i = 0; i < picture.roofs.Length; i++)
        {
            var flicker = 1 + 0.07f * MathF.Sin(time * 9 + i * 2);
            Put(fires.Children[i], picture.roofs[i] * growth - new Vector2(0, roofHeight * scale), lost * flicker);
        }
        Put(flag, picture.summit * growth, won);
        var top = picture.roofs.Append(picture.summit).MaxBy(static place => place.Y) * growth;
        Put(pin, top + new Vector2(0, abovePin + bobbing * MathF.Sin(time * 2.4f)), next);
        Put(ship, harbour, next);
    }

    static void Light(SceneObject light, float strength) => light.Get<SoftLight>()!.RendererColour = Colour.White.WithAlpha(strength);

    static void Put(SceneObject sign, Vector2 place, float size)
    {
        sign.Active = size > 0.01f;
        sign.Transform.LocalPosition = place.WithZ();
        sign.Transform.LocalScale = new(size);
    }
}
