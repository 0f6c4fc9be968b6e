namespace Varnhold.Skerrywar;

/// <summary>
/// Makes a <see cref="PrefabPool"/> for each template: some when the scene starts, the others when they are first needed.
/// </summary>
public sealed class PooledPrefabManager : Singleton<PooledPrefabManager>
{
    public List<DefaultPoolable> defaults = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (template, count) in defaults) CreatePool(template, count);
    }

    public static PoolablePrefab Get(PoolablePrefab template, SceneObject? parent = null)
    {
        if (template.pool.Alive() is { } pool) return pool.Get(parent);
        Log.Warning($"No pool for {template.Name}, creating one");
        return Instance.CreatePool(template, 1).Get(parent);
    }

    public PrefabPool CreatePool(PoolablePrefab template, int count)
    {
        var pool = Object.Add(new SceneObject(template.Name + "Pool")).Add<PrefabPool>();
        pool.Initialize(template, count);
        return pool;
    }
}

/// <summary>How many copies of a template are made ahead.</summary>
public readonly record struct DefaultPoolable(PoolablePrefab template, int count);
