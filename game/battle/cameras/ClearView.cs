namespace Varnhold.Skerrywar;

/// <summary>Finds the side from which squads can be seen best, and how much of the picture an island takes from there.</summary>
static class ClearView
{
    /// <summary>How far from its middle, and how high, a squad is looked for.</summary>
    const float aside = 0.35f, height = 0.25f;

    /// <summary>Degrees of a step of turning. Each step has to show at least one point more.</summary>
    const float step = 15;

    /// <summary>The turns that are tried.</summary>
    static readonly int[] steps = [0, -1, 1, -2, 2, -3, 3];

    /// <summary>How far to turn a view, so that houses and cliffs hide as little as possible of the squads that stand there.</summary>
    public static float TurnFrom(float yaw, NavSpot[] places) =>
        step * steps.MinBy(count => CountHidden(yaw + count * step, places) + Math.Abs(count));

    /// <summary>How many of five points on each place can't be seen from a side.</summary>
    public static int CountHidden(float yaw, NavSpot[] places)
    {
        var towardsCamera = Vector3.Transform(-Vector3.UnitZ, Maths.Euler(WorldConstants.viewAngle, yaw, 0));
        var hidden = 0;
        foreach (var place in places)
            foreach (var (x, z) in ((float, float)[])[(0, 0), (aside, 0), (-aside, 0), (0, aside), (0, -aside)])
            {
                var point = place.navPos.worldPosition + new Vector3(x, height, z);
                if (Physics.Raycast(point, towardsCamera, out _, layers: GameLayers.houses.mask | GameLayers.modules.mask)) hidden++;
            }
        return hidden;
    }

    /// <summary>
    /// The part of the picture that an island takes with its houses and the squads' banners, in units from its origin: x to the right, y
    /// upwards.
    /// </summary>
    public static Rect OutlineFrom(float yaw, Island island, NavSpot[] places)
    {
        const float banner = 1.4f;
        var towardsView = Quaternion.Inverse(Maths.Euler(WorldConstants.viewAngle, yaw, 0));
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var rock in island.GetBelow<VoxelColliders>(inactive: true)!.colliders) Add(rock.Bounds);
        foreach (var house in island.village.houses) Add(house.worldBounds);
        foreach (var place in places) Add(new(place.navPos.worldPosition + new Vector3(0, banner / 2, 0), new(0, banner / 2, 0)));
        return new(min, max - min);

        void Add(Box box)
        {
            for (var i = 0; i < 8; i++)
            {
                var corner = box.Centre + box.HalfSize * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
                corner.Y = Math.Max(corner.Y, WorldConstants.waterLevel);
                var seen = Vector3.Transform(corner, towardsView).XY();
                (min, max) = (Vector2.Min(min, seen), Vector2.Max(max, seen));
            }
        }
    }
}
