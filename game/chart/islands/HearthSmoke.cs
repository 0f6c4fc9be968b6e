namespace Varnhold.Skerrywar.UI;

/// <summary>Puffs of smoke that rise from chimneys one after the other: somebody is at home.</summary>
public sealed class HearthSmoke : Graphic
{
    const int puffs = 4;
    const float pace = 0.16f, rise = 78, drift = 16, smallest = 7, largest = 19;

    /// <summary>The ridges of the houses, on a picture that is enlarged by <see cref="growth"/>.</summary>
    public Vector2[] chimneys = [];

    public float growth = 1;

    public HearthSmoke() => CatchesPointer = false;

    protected override Material StandardMaterial => RoundedBox.Shape;

    protected override void OnUpdate() => MarkVerticesDirty();

    protected override void Fill(Mesh mesh)
    {
        for (var i = 0; i < chimneys.Length; i++)
            for (var puff = 0; puff < puffs; puff++)
            {
                var age = (float)((Time.RealNow * pace + puff / (float)puffs + i * 0.37f) % 1);
                var size = new Vector2(Maths.Lerp(smallest, largest, age));
                var place = chimneys[i] * growth + new Vector2(drift * age * age, 12 + rise * age);
                var opacity = Math.Min(age * 8, 1) * (1 - age * age);
                mesh.AddRoundedBox(new(place - size / 2, size), size.X / 2, Colour.WithAlpha(Colour.A * opacity));
            }
    }
}
