namespace Varnhold.Skerrywar;

/// <summary>Keeps all corpses on one piece of ground, an island or a deck, in a few meshes, until the island is left.</summary>
public sealed class CorpseManager : Component, IIslandWipe
{
    const int precached = 10;

    /// <summary>How many corpses that look alike are kept. The next one takes the place of the oldest.</summary>
    public int corpsesPerObject = 128;

    /// <summary>Whether the corpses lie on land, which has light and shade of its own.</summary>
    public bool onIsland;

    readonly Dictionary<(Texture?, Texture?, Material?), CorpseObject> corpseObjects = [];
    readonly Queue<CorpseObject> pool = [];

    /// <summary>Makes some meshes before a fight.</summary>
    public void Prepare()
    {
        for (var i = 0; i < precached; i++) AddToPool(onlyIfEmpty: false);
    }

    public void AddToPool(bool onlyIfEmpty)
    {
        if (onlyIfEmpty && pool.Count > 0) return;
        var corpses = new CorpseObject();
        Object.Add(new SceneObject("PrecachedCorpseObject") { corpses });
        corpses.Prepare();
        corpses.Object.Active = false;
        pool.Enqueue(corpses);
    }

    /// <summary>Makes the mesh for a soldier's corpse, so that this need not be done when he dies.</summary>
    public CorpseObject EnsureCorpseObject(SpriteAnimator looks)
    {
        var key = looks.GetBatchKey() with { texture = looks.fallenSprite?.Texture };    // his present pose may be on another sheet
        if (corpseObjects.TryGetValue(key, out var known)) return known;
        AddToPool(onlyIfEmpty: true);
        var corpses = pool.Dequeue();
        corpses.Object.Name = $"CorpseObject {corpseObjects.Count}";
        corpses.Object.Layer = GameLayers.blood.number;
        corpses.Object.Active = true;
        return corpseObjects[key] = corpses;
    }

    public void AddCorpse(Matrix4x4 placement, SpriteAnimator looks, NavPos place) =>
        EnsureCorpseObject(looks).AddCorpse(placement, looks, place);

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        foreach (var corpses in corpseObjects.Values) corpses.corpseMesh?.Clear();
        foreach (var spare in pool) spare.Object.Destroy();
        pool.Clear();
        yield return new("Cleaning corpses");
    }
}
