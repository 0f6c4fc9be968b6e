namespace Varnhold.Skerrywar.Forestry;

/// <summary>A kind of forest: where it grows, how dense and how large, and in which months. Its trees stand below it.</summary>
public sealed class ForestDef : Component
{
    const int candidateCapacity = 1024;
    const int relaxIterations = 4;

    /// <summary>
    /// The first and last month in which the forest grows, 0 to 11. From a later to an earlier month it grows on over the new year.
    /// </summary>
    public int minMonth, maxMonth = 12;

    /// <summary>The share of the ground that is planted.</summary>
    public float density = 1;
    public ForestModifier[] densityModifiers = [];

    /// <summary>Whether trees may also stand where all corners of the ground lie at the rim.</summary>
    public bool allowBorder = true;

    /// <summary>The least and the greatest factor by which chance changes a tree's radius.</summary>
    public Vector2 randomRadius = new(0.6f, 1.4f);
    public ForestModifier[] radiusModifiers = [];

    /// <summary>Weight of this forest against others at the same place.</summary>
    public float dominance = 1;
    public ForestModifier[] dominanceModifiers = [];

    /// <summary>The least upward part of the ground's normal. Steeper ground stays bare.</summary>
    public float minUpNormal = 0.8f;

    /// <summary>Moves trees towards walls and cliffs, and uphill, four times over.</summary>
    public float wallPush, cliffPush, slopePush;

    /// <summary>The distance that the trees keep from the places where squads stand, as well as they can.</summary>
    public float squadDistance;

    TreeCatalog? catalog;

    public TreeCatalog Catalog => catalog ??= new(Transform);

    public float Density(ref NavPos place, float noise) => Math.Max(0, Apply(densityModifiers, density, ref place, noise));

    public float Radius(ref NavPos place, float noise) => Apply(radiusModifiers, 1, ref place, noise);

    public float Dominance(ref NavPos place, float noise) => Apply(dominanceModifiers, dominance, ref place, noise);

    static float Apply(ForestModifier[] modifiers, float value, ref NavPos place, float noise)
    {
        foreach (var modifier in modifiers) value = modifier.Apply(value, ref place, noise);
        return value;
    }

    public float RandomRadiusFactor() => Chance.Main.Float(randomRadius.X, randomRadius.Y);

    /// <param name="yearTime">In years; a whole number is the middle of a winter.</param>
    public bool IsInSeason(float yearTime)
    {
        var month = (int)(yearTime * 12 % 12);
        return minMonth < maxMonth ? minMonth <= month && month <= maxMonth : month <= maxMonth || month >= minMonth;
    }

    /// <summary>Covers the ground around some vertices with several kinds of forest, and plants their trees below a parent.</summary>
    public static IEnumerable Generate(IReadOnlyList<NavVertex> vertices, Transform parent, IEnumerable<ForestDef> definitions)
    {
        var layouts = new List<ForestLayout>();
        foreach (var definition in definitions)
        {
            if (definition.IsAlive() && !definition.Catalog.isEmpty) layouts.Add(new(definition, vertices));
            yield return null;
        }
        if (layouts.Count == 0) yield break;

        foreach (var vertex in vertices)
        {
            Share(vertex, layouts);
            yield return null;
        }
        var all = ListPool<ForestPoint>.Get(candidateCapacity);
        foreach (var layout in layouts) all.AddRange(layout.candidates);
        for (var round = 0; round < relaxIterations; round++)
        {
            for (var i = 0; i < all.Count; i++)
            {
                for (var j = i + 1; j < all.Count; j++) ForestPoint.Repel(all[i], all[j]);
                yield return null;
            }
            foreach (var layout in layouts)
            {
                layout.definition.PushFromEdges(layout.candidates);
                yield return null;
            }
        }
        for (var i = 0; i < all.Count; i++) all[i].noise = Noise.At(i / MathF.PI, 0);
        ListPool<ForestPoint>.Release(all);

        foreach (var layout in layouts)
            foreach (var _ in layout.definition.Plant(layout.candidates, parent)) yield return null;
    }

    /// <summary>Shares out the ground around a vertex: each forest gets as much as it is dense and dominant there.</summary>
    static void Share(NavVertex vertex, List<ForestLayout> layouts)
    {
        var place = vertex.AsNavPos;
        float densest = 0, sum = 0;
        foreach (var layout in layouts)
        {
            var density = layout.Density(ref place);
            densest = Math.Max(densest, density);
            sum += density * layout.Dominance(ref place);
        }
        if (sum <= 0) return;
        foreach (var layout in layouts)
            layout.Spawn(vertex, vertex.Area * densest * layout.Density(ref place) * layout.Dominance(ref place) / sum);
    }

    void PushFromEdges(List<ForestPoint> points)
    {
        const float freeOfWall = 0.1f;
        foreach (var point in points)
        {
            ref var place = ref point.navPos;
            point.push -= place.wallVector.Normalised() * wallPush
                + place.cliffVector.Normalised() * cliffPush + place.normal.Flatten().Normalised() * slopePush;
            point.push += AwayFromSquads(place);
            point.ApplyPush();
            var inWall = point.radius - place.wallDistance - freeOfWall;
            if (inWall > 0) point.push += place.wallVector.Normalised() * inWall;
            point.ApplyPush();
        }
    }

    /// <summary>The way from the nearest place where a squad can stand: the corners of the island's grid.</summary>
    Vector3 AwayFromSquads(NavPos place)
    {
        if (squadDistance == 0) return default;
        var fromSquad = FromNearestSquad(place.worldPosition.ToGround2D(), place.island!);
        return (fromSquad.Normalised() * Math.Max(0, squadDistance - fromSquad.Length())).FromGround2D();
    }

    /// <summary>The way to a place from the nearest one where a squad can stand.</summary>
    public static Vector2 FromNearestSquad(Vector2 place, Island island)
    {
        var onGrid = place + island.size.ToGround2D() / 2;
        return onGrid - onGrid.Round();
    }

    IEnumerable Plant(List<ForestPoint> points, Transform parent)
    {
        foreach (var point in points)
        {
            if (point.groundNormal.Y < minUpNormal) continue;
            Catalog.PickTree(point)!.Place(point, parent, point.navPos.worldPosition);
            yield return null;
        }
        yield return null;
    }
}
