namespace Varnhold;

/// <summary>A piece of land that fills one or more cells of an island's grid.</summary>
public sealed class Module : Component
{
    /// <summary>Whether the module is nothing but air. It belongs to no set and has no height then.</summary>
    public bool empty;

    /// <summary>How much shore the module offers where longships can land, in units.</summary>
    public float beachValue;

    /// <summary>The object with all that is seen of the module and walked on; made when first asked for.</summary>
    public SceneObject? model;

    /// <summary>The model's meshes. The island merges them by material.</summary>
    public List<MeshRenderer> meshes = [];

    public bool house;
    public int houseValue;

    /// <summary>Whether the module only stands where soldiers can get to, as long as others fit elsewhere.</summary>
    public bool forcedNavigability;

    /// <summary>The cells that the module fills. Only known while the library is built.</summary>
    [NotCloned]
    public List<Cell> cells = [];

    /// <summary>The ways in which the module may stand. Only known while the library is built.</summary>
    [NotCloned]
    public List<OrientedModule> orientedModules = [];

    /// <summary>The sets that took the module in, in this order.</summary>
    [NotCloned]
    public List<ModuleSet> sets = [];

    /// <summary>A text with the names of the module's sets, in their order.</summary>
    public string SetsKey => string.Join('|', sets.Select(set => set.cachedName));

    public SceneObject GetModel()
    {
        if (model.Alive() is { } existing) return existing;
        model = new SceneObject(Name);
        Object.Add(model);
        return model;
    }

    /// <summary>A copy of the model that stands as told; null for a module without one.</summary>
    public SceneObject? Instantiate(TransformSettings settings)
    {
        if (!model.IsAlive()) return null;
        var copy = model.Clone(null);
        settings.ApplyTo(copy.Transform);
        return copy;
    }

    public bool HasCellAt(Vector3 worldPoint)
    {
        var at = Transform.InverseTransformPoint(worldPoint).Round();
        return cells.Exists(cell => cell.pos.Equals(at));
    }

    /// <summary>One of the cells that a module fills.</summary>
    public sealed class Cell(Vector3 pos)
    {
        /// <summary>The middle of the cell.</summary>
        public readonly Vector3 pos = pos;

        /// <summary>The lines on the cell's faces, seen from its middle.</summary>
        public readonly List<Edge> edges = [];

        public readonly Corner[] corners = [.. WorldConstants.cubeCorners.Select(corner => new Corner(corner))];

        /// <summary>For each side whether another cell of the same module lies there.</summary>
        public readonly bool[] internalSide = new bool[6];

        /// <summary>For each side whether soldiers can walk through it.</summary>
        public readonly bool[] navigable = new bool[6];
    }
}
