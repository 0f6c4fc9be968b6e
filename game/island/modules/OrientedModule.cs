namespace Varnhold;

/// <summary>A module standing in one way.</summary>
public sealed class OrientedModule
{
    public readonly string name;
    public readonly Module module;
    public readonly TransformSettings settings;

    /// <summary>The orientation's place among those of its module.</summary>
    public readonly int index;

    /// <summary>What the module's cells ask of the grid, one claim each.</summary>
    public readonly Claim[] claims;

    /// <summary>The corners of all cells, each once.</summary>
    public readonly Corner[] corners;

    /// <summary>A text that is equal for modules that ask the same of the grid.</summary>
    public readonly string key;

    /// <summary>The mean direction out of the solid; not of length 1.</summary>
    public readonly Vector3 normal;

    /// <summary>The sum of the directions in which one can walk out of the module.</summary>
    public readonly Vector3 navigationNormal;

    /// <summary>The share of the module's corners that are solid.</summary>
    public readonly float coverage;

    public OrientedModule(Module module, TransformSettings settings, int index)
    {
        if (module.cells.Count == 0) throw new ArgumentException($"Module {module.Name} has no cells");
        this.module = module;
        this.settings = settings;
        this.index = index;
        name = $"{module.Name},   {settings.Describe()}";
        claims = [.. module.cells.Select(cell => new Claim(cell, settings))];
        LinkCells();
        foreach (var claim in claims)
        {
            for (var side = 0; side < 6; side++)
            {
                if (!claim.navigable[side]) continue;
                claim.navigationNormal += WorldConstants.directions[side];
                if (claim.mode[side] != Claim.FaceMode.Internal) navigationNormal += WorldConstants.directions[side];
            }
        }

        var seen = new Dictionary<Vector3, Corner>();
        var solid = 0;
        foreach (var claim in claims)
        {
            for (var i = 0; i < 8; i++)
            {
                var corner = WorldConstants.cubeCorners[i];
                var inside = claim.cornersInside[i];
                seen.TryAdd(claim.pos + corner, new(claim.pos + corner, inside));
                normal += inside ? -corner : corner;
                if (inside) solid++;
            }
        }
        corners = [.. seen.Values];
        coverage = solid / (8f * claims.Length);
        normal /= 4 * claims.Length;
        key = string.Concat(claims.Select(claim => claim.Signature()).Order(StringComparer.Ordinal));
    }

    /// <summary>Cells of one module that touch and can both be walked on are connected.</summary>
    void LinkCells()
    {
        for (var i = 0; i < claims.Length; i++)
        {
            for (var j = i + 1; j < claims.Length; j++)
            {
                Claim a = claims[i], b = claims[j];
                var side = WorldConstants.directions.IndexOf(b.pos - a.pos);
                if (side < 0 || !a.anyNavigable || !b.anyNavigable) continue;
                a.navigable[side] = b.navigable[WorldConstants.oppositeDirection[side]] = true;
            }
        }
    }

    public SceneObject? Instantiate() => module.Instantiate(settings);

    public override string ToString() => name;
}
