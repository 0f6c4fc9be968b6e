using Varnhold.Skerrywar;

namespace Varnhold;

/// <summary>A piece of land that fills one or more cells of an island's grid.</summary>
public sealed class Module : Component
{
    /// <summary>Nothing but air. It belongs to no set and has no height.</summary>
    public bool empty;

    /// <summary>How much shore it offers where longships can land, in units.</summary>
    public float beachValue;

    /// <summary>The object with what is seen of the module and walked on; made when first asked for.</summary>
    public SceneObject? model;

    /// <summary>The model's meshes. The island merges them by material.</summary>
    public List<MeshRenderer> meshes = [];

    public bool house;
    public int houseValue;

    /// <summary>The module only stands where soldiers can get to, as long as others fit elsewhere.</summary>
    public bool forcedNavigability;

    /// <summary>The cells it fills. Only while the library is built.</summary>
    [NotCloned]
    public List<Cell> cells = [];

    /// <summary>The ways it may stand. Only while the library is built.</summary>
    [NotCloned]
    public List<OrientedModule> orientedModules = [];

    /// <summary>The sets that took it in, in this order.</summary>
    [NotCloned]
    public List<ModuleSet> sets = [];

    /// <summary>Names its sets, in their order.</summary>
    public string SetsKey => string.Join('|', sets.Select(set => set.cachedName));

    public SceneObject GetModel()
    {
        if (model.Alive() is { } existing) return existing;
        model = new SceneObject(Name);
        Object.Add(model);
        return model;
    }

    /// <summary>A copy of the model, standing as told; nothing for a module without one.</summary>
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
        /// <summary>Its middle.</summary>
        public readonly Vector3 pos = pos;

        /// <summary>The lines on its faces, seen from its middle.</summary>
        public readonly List<Edge> edges = [];

        public readonly Corner[] corners = [.. WorldConstants.cubeCorners.Select(corner => new Corner(corner))];

        /// <summary>By side: another cell of the same module lies there.</summary>
        public readonly bool[] internalSide = new bool[6];

        /// <summary>By side: soldiers can walk through.</summary>
        public readonly bool[] navigable = new bool[6];
    }
}
