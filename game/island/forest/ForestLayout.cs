namespace Varnhold.Skerrywar.Forestry;

/// <summary>One kind of forest while it spreads over an island.</summary>
public sealed class ForestLayout
{
    /// <summary>Size of the patches that the forest's noise makes, in units.</summary>
    const float patchSize = 2.55676f;

    /// <summary>How much ground a tree takes, by the square of its radius.</summary>
    const float groundPerTree = 3.5f;

    public readonly ForestDef definition;
    public readonly List<ForestPoint> candidates = [];

    readonly Vector3 noiseOffset;

    /// <summary>The range of radii that the rules give on this island. It is spread over that of the trees.</summary>
    readonly float minRawRadius = float.MaxValue, maxRawRadius = float.MinValue;

    /// <summary>Ground that still has to be planted.</summary>
    float budget;

    public ForestLayout(ForestDef definition, IReadOnlyList<NavVertex> vertices)
    {
        this.definition = definition;
        noiseOffset = new Vector3(Chance.Main.Float(), Chance.Main.Float(), Chance.Main.Float()) * 1000;
        foreach (var vertex in vertices)
        {
            var place = vertex.AsNavPos;
            var radius = definition.Radius(ref place, Noise(ref place));
            minRawRadius = Math.Min(minRawRadius, radius);
            maxRawRadius = Math.Max(maxRawRadius, radius);
        }
        minRawRadius *= Math.Min(definition.randomRadius.X, definition.randomRadius.Y);
        maxRawRadius *= Math.Max(definition.randomRadius.X, definition.randomRadius.Y);
    }

    float Noise(ref NavPos place)
    {
        var at = place.worldPosition / patchSize + noiseOffset;
        return Engine.Noise.At(at.X, at.Z);
    }

    public float Density(ref NavPos place) => definition.Density(ref place, Noise(ref place));

    public float Dominance(ref NavPos place) => definition.Dominance(ref place, Noise(ref place));

    public float Radius(NavPos place)
    {
        var catalog = definition.Catalog;
        return VectorUtility.Remap(definition.Radius(ref place, Noise(ref place)),
            minRawRadius, maxRawRadius, catalog.minRadius, catalog.maxRadius);
    }

    /// <summary>Plants an amount of ground around a vertex.</summary>
    public void Spawn(NavVertex vertex, float amount)
    {
        budget += amount;
        while (budget > 0)
        {
            float turn = Chance.Main.Float(), reach = Chance.Main.Float();
            var point = new ForestPoint(vertex.PointAround(turn, reach), this);
            budget -= groundPerTree * point.radius * point.radius;
            if (definition.allowBorder || !IsAllBorder(point.navPos.triangle!)) candidates.Add(point);
        }
    }

    static bool IsAllBorder(NavTriangle triangle) =>
        triangle.vertices is { first.isBorder: true, second.isBorder: true, third.isBorder: true };
}
