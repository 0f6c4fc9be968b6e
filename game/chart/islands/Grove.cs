/*
 * Scatters trees by trial: On draws random spots on the island's grid and keeps those that IsFree
 * accepts and that stand clear of trees already kept. IsFree rules out water, nearby changes of
 * height, hidden ground, and spots close to the flag, houses or stairs. The fixed seed makes the
 * result depend on the plan alone.
 */
namespace Varnhold.Skerrywar.UI;

/// <summary>The trees of an island on the chart: a few, where they can be seen and hide nothing.</summary>
static class Grove
{
    /// <summary>Distances that trees keep, in cells.</summary>
    const float fromHouse = 1.15f, fromStairs = 0.9f, fromFlag = 0.8f, fromTree = 0.75f, fromCliff = 0.3f, fromBeach = 0.6f;

    public static List<Vector3> On(IslandPlan plan)
    {
        const int density = 4;
        var (chance, trees) = (new Chance(1), new List<Vector3>());    // the same trees each time
        // A refused spot still uses up a try, so crowded islands get fewer trees; corners of 10 by
        // 10 give 400 tries.
        for (var tries = density * plan.corners.x * plan.corners.z; tries > 0; tries--)
        {
            var place = plan.PlaceOf(chance.Float() * plan.corners.x, chance.Float() * plan.corners.z);
            // Ground of one storey lies at height 0.
            var tree = new Vector3(place.X, plan.StoreysAt(place) - 1, place.Y);
            if (IsFree(plan, tree) && !trees.Exists(other => Vector3.Distance(other, tree) < fromTree)) trees.Add(tree);
        }
        return trees;
    }

    static bool IsFree(IslandPlan plan, Vector3 tree)
    {
        var (place, storeys) = (tree.ToGround2D(), plan.StoreysAt(tree.ToGround2D()));
        return storeys > 0 && IsLevel(plan, place, storeys == 1 ? fromBeach : fromCliff) && !IsHidden(plan, place)
            && Vector3.Distance(plan.summit, tree) > fromFlag
            && !plan.houses.Exists(house => Vector3.Distance(house.place, tree) < fromHouse)
            && !plan.stairs.Exists(stairs =>
                VectorUtility.DistanceToSegment(stairs.foot.ToGround2D(), stairs.top.ToGround2D(), place) < fromStairs);
    }

    static bool IsLevel(IslandPlan plan, Vector2 place, float around)
    {
        const int directions = 8;
        for (var i = 0; i < directions; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions);
            // Higher ground counts as well as lower, so trees keep away from a cliff's foot and
            // its brink alike.
            if (plan.StoreysAt(place + new Vector2(sin, cos) * around) != plan.StoreysAt(place)) return false;
        }
        return true;
    }

    /// <summary>Whether higher ground stands before a place.</summary>
    static bool IsHidden(IslandPlan plan, Vector2 place)
    {
        const float step = 0.25f;
        var slope = MathF.Tan(WorldConstants.viewAngle * Maths.DegreesToRadians);
        // The line of sight climbs by slope per cell, and past plan.highest no land can reach it.
        // With a slope of 1, ground two storeys higher hides a place from 1.75 cells away, but not
        // from 2.
        for (var way = step; way * slope < plan.highest; way += step)
            if (plan.StoreysAt(place - ChartView.away * way) - plan.StoreysAt(place) > way * slope) return true;
        return false;
    }
}
