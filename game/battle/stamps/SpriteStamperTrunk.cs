namespace Varnhold.Skerrywar;

/// <summary>
/// Holds one <see cref="SpriteStamper"/> for each kind of sprite. It goes from one <see cref="SpriteStamperRoot"/> to the next.
/// </summary>
public sealed class SpriteStamperTrunk : Component
{
    readonly Dictionary<(Material?, Texture?, int), SpriteStamper> stampers = [];

    public int capacity { get; private set; }
    public bool loose { get; private set; }

    public static SpriteStamperTrunk Create(SceneObject parent, int capacity, bool loose)
    {
        var trunk = new SpriteStamperTrunk { capacity = capacity, loose = loose };
        parent.Add(new SceneObject($"SpriteStamperTrunk {capacity}") { trunk });
        return trunk;
    }

    public SpriteStamper GetStamper(StampRecord record)
    {
        var key = record.GetKey();
        if (!stampers.TryGetValue(key, out var stamper)) stampers[key] = stamper = SpriteStamper.Create(Object, record, capacity, loose);
        return stamper;
    }

    public void ClearAll()
    {
        foreach (var stamper in stampers.Values) stamper.Clear();
    }

    public void Release() => SpriteStamperPool.Release(this);
}
