namespace Varnhold.Skerrywar;

/// <summary>The ways through a grid from its middle to every cell on the surface of a box: what can be seen from a cell.</summary>
public sealed class BoxRays
{
    public readonly List<Ray> rays = [];

    /// <param name="extent">How far the box reaches on either side. Along an axis with a fraction it has no surface; 0 makes it
    /// flat.</param>
    public BoxRays(Vector3 extent)
    {
        var reach = (Int3)extent;
        for (var x = -reach.x; x <= reach.x; x++)
            for (var y = -reach.y; y <= reach.y; y++)
                for (var z = -reach.z; z <= reach.z; z++)
                    if (IsFace(x, extent.X) || IsFace(y, extent.Y) || IsFace(z, extent.Z)) rays.Add(new(new(x, y, z)));
    }

    static bool IsFace(int at, float extent) => at != 0 && Math.Abs(at) == extent;

    /// <summary>Lets every ray rise, or fall, by <paramref name="slope"/> for each unit of its length.</summary>
    public void Bend(float slope)
    {
        foreach (var ray in rays)
            foreach (ref var point in ray.points.AsSpan()) point.y += Maths.Round(((Vector3)point).Length() * slope);
    }

    /// <summary>The cells from the origin to a target, one for each step along the longest axis.</summary>
    public sealed class Ray
    {
        public readonly Int3[] points;

        public Ray(Int3 target)
        {
            var steps = target.MaxAbsComponent();
            points = new Int3[steps + 1];
            for (var i = 1; i <= steps; i++) points[i] = ((Vector3)target * ((float)i / steps)).RoundToInt();
        }
    }
}
