namespace Varnhold;

/// <summary>Puts a module together from columns of ground and what stands on them.</summary>
sealed class ModuleMaker
{
    /// <summary>The share of a beach's length on which ships find room.</summary>
    const float usableBeach = 0.85f;

    readonly Module module = new();
    readonly Sculpture water = new(), walkable = new(), collider = new();

    /// <summary>What is seen of the module. Its origin is the middle of the first cell, at the height of the ground.</summary>
    public readonly Sculpture land = new();

    public ModuleMaker(string name) => _ = new SceneObject(name) { module };

    /// <summary>Adds a column of cells.</summary>
    /// <param name="storeys">How many cells of the column belong to the module.</param>
    /// <param name="z">The column's place: the module's columns lie one behind the other.</param>
    /// <param name="hasOwnWays">Whether something stands in the way, so that <see cref="Way"/> says where soldiers can walk.</param>
    /// <param name="notch">Half the width of a gap in the column's edge.</param>
    /// <param name="isOpen">Whether the lowest cliff, along x, has a gap in which something else stands.</param>
    public ModuleMaker Column(Land ground, int storeys = 1, int z = 0, bool atSea = false,
        bool isJoined = true, bool hasOwnWays = false, float notch = 0, bool isOpen = false)
    {
        // Where two pieces of ground don't touch, nobody gets from one to the other.
        var isWalkable = isJoined || !(ground.IsSaddle(0) && ground.IsPassage);
        var place = Matrix4x4.CreateTranslation(0, 0, z);
        land.matrix = water.matrix = walkable.matrix = collider.matrix = place;
        for (var y = 0; y < storeys; y++)
        {
            module.cells.Add(LandCells.Make(ground, new(0, y, z), atSea && y == 0, isWalkable, isJoined));
            var plan = notch > 0 ? LandPlan.Notched(1 - y, 2 - y, notch) : new LandPlan(ground, y, isJoined);
            if (isOpen && y == 0) plan.Open();
            var isShore = atSea && y == 0;
            Terrain.Ground(land, plan, y, isShore);
            Terrain.Cliffs(land, plan, y, isShore);
            if (isShore)
            {
                Terrain.Water(water, plan);
                var shore = plan.borders.Where(border => border is { high: 1, low: 0 });
                module.beachValue += shore.Sum(border => Vector2.Distance(border.a, border.b)) * usableBeach;
            }
            // In a finer bend, the margin would fold the ground beside it.
            if (isWalkable && !hasOwnWays) Terrain.Walkable(walkable, new(ground, y, isJoined, arcSteps: 2), y);
            Terrain.Collider(collider, plan, y);
        }
        land.matrix = water.matrix = walkable.matrix = collider.matrix = Matrix4x4.Identity;
        return this;
    }

    public ModuleMaker With(Action<Sculpture> shape)
    {
        shape(land);
        return this;
    }

    /// <summary>Adds something solid, around which ships have to find their way.</summary>
    public ModuleMaker Obstacle(Vector3 min, Vector3 max)
    {
        collider.Box(Swatch.Stone, Swatch.Stone, min, max);
        return this;
    }

    /// <summary>Draws a line on a side of the last cell, which then only fits where a neighbour draws the same.</summary>
    public ModuleMaker Draw(Edge edge)
    {
        module.cells[^1].edges.Add(edge);
        return this;
    }

    /// <summary>
    /// Adds a place to walk on. Where two such places touch, both need the same corners.
    /// All of the place has to be seen from its first corner.
    /// </summary>
    public ModuleMaker Way(params ReadOnlySpan<Vector3> corners)
    {
        walkable.Face(Swatch.Path, Vector3.UnitY, corners);
        collider.Face(Swatch.Path, Vector3.UnitY, corners);
        return this;
    }

    public ModuleMaker Add(SceneObject thing)
    {
        module.GetModel().Add(thing);
        return this;
    }

    public Module Make()
    {
        foreach (var cell in module.cells)
            for (var side = 0; side < 6; side++)
                cell.internalSide[side] = module.cells.Exists(other => other.pos.Equals(cell.pos + WorldConstants.directions[side]));
        for (var i = 0; i < 8; i++)
            module.orientedModules.Add(new(module, new(Vector3.Zero, new(i < 4 ? 1 : -1, 1, 1), new(0, i % 4 * 90, 0)), i));
        Show(land, IslandMaterials.land);
        Show(water, IslandMaterials.water);
        Show(walkable, IslandMaterials.walkable);
        Show(collider, IslandMaterials.collider);
        return module;
    }

    /// <summary>The island merges the meshes of its modules, so these are never drawn themselves.</summary>
    void Show(Sculpture shape, Material material)
    {
        if (shape.isEmpty) return;
        var renderer = new MeshRenderer(shape.mesh, material) { Enabled = false };
        Add(new SceneObject(material.Name) { renderer });
        module.meshes.Add(renderer);
    }
}
