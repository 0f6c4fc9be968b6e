namespace Varnhold.Skerrywar;

/// <summary>Finds the side from which squads can be seen best.</summary>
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
}
