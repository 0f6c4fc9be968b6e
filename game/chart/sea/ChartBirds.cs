namespace Varnhold.Skerrywar.UI;

/// <summary>Some birds that circle over the sea of a chart, each on a round of its own.</summary>
sealed class ChartBirds : Component
{
    const int birds = 3;

    public static SceneObject Build(Vector2 place, Colour colour)
    {
        var flock = new SceneObject("Birds", new RectTransform { LocalPosition = place.WithZ() }) { new ChartBirds() };
        for (var i = 0; i < birds; i++) flock.Add(ChartSigns.Picture("gull", colour));
        return flock;
    }

    protected override void OnUpdate()
    {
        const float pace = 0.22f, beat = 6, round = 95, flatness = 0.45f;    // turns and beats in radians a second
        var time = (float)Time.RealNow;
        for (var i = 0; i < birds; i++)
        {
            var (bird, way, size) = (Object.Children[i].Transform, time * pace * (1 + 0.13f * i) + i * 2.3f, 0.9f - 0.12f * i);
            var (sin, cos) = MathF.SinCos(way);
            bird.LocalPosition = new Vector3(cos, sin * flatness, 0) * (round + 22 * i);
            bird.LocalEuler = new(0, 0, 10 * cos);
            var beating = 0.28f * Maths.SmoothStep(0.2f, 0.7f, MathF.Sin(way * 3 + i));    // between two glides
            bird.LocalScale = new(size, size * (1 - beating * (1 + MathF.Sin(time * beat + i))), 1);
        }
    }
}
