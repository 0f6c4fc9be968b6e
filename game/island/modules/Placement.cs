namespace Varnhold;

/// <summary>
/// Oriented modules that ask the same of the grid and follow the same rules. Which of them is shown makes no difference to
/// the others.
/// </summary>
public sealed class Placement
{
    public readonly string name;

    /// <summary>The modules, of which the first one speaks for all.</summary>
    public readonly List<OrientedModule> modules;

    /// <summary>The box around the middles of all cells.</summary>
    public readonly Box bounds;

    /// <summary>The box around the cells that can be walked on, if the placement is <see cref="navigable"/>.</summary>
    public readonly Box navigableBounds;

    /// <summary>The box around the cells to which one can walk on from here, if the placement is <see cref="navigable"/>.</summary>
    public readonly Box openBounds;

    public readonly bool navigable;

    /// <summary>The placement's number among all.</summary>
    public readonly int number;

    public Placement(OrientedModule first, int number)
    {
        name = first.name;
        modules = [first];
        this.number = number;
        claims = first.claims;
        firstModule = first.module;

        bounds = Box.Around([.. claims.Select(claim => (Vector3)claim.pos)]);
        var walkable = claims.Where(claim => claim.anyNavigable).ToArray();
        navigable = walkable.Length > 0;
        if (!navigable) return;
        navigableBounds = Box.Around([.. walkable.Select(claim => (Vector3)claim.pos)]);
        openBounds = Box.Around([.. from claim in walkable from side in Enumerable.Range(0, 6) where claim.navigable[side]
                                    select (Vector3)(claim.pos + WorldConstants.directions[side])]);
    }

    public OrientedModule firstOrientedModule => modules[0];
    public Module firstModule { get; }
    public Claim[] claims { get; }
    public Corner[] corners => firstOrientedModule.corners;
    public Vector3 normal => firstOrientedModule.normal;
    public Vector3 navigationNormal => firstOrientedModule.navigationNormal;
    public float coverage => firstOrientedModule.coverage;
    public List<ModuleSet> sets => firstModule.sets;
    public bool house => firstModule.house;
    public bool forcedNavigability => firstModule.forcedNavigability;

    public void AddModule(OrientedModule module) => modules.Add(module);

    /// <summary>The claim on a cell, seen from the placement's origin. A single claim answers for any cell.</summary>
    public Claim GetClaim(Int3 position)
    {
        if (claims.Length == 1) return claims[0];
        foreach (var claim in claims)
            if (claim.pos == position) return claim;
        throw new KeyNotFoundException($"{name} doesn't reach {position}");
    }

    public override string ToString() => name;
}
