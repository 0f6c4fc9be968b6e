namespace Varnhold.Skerrywar;

/// <summary>Keeps marks of all kinds ready for the spots of an island.</summary>
public sealed class NavSpotPoolManager : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland
{
    /// <summary>The marks to make ready: of each kind as many as the island has spots.</summary>
    public List<TargetNavSpot> defaultPoolPrefabs = [];

    readonly Dictionary<TargetNavSpot, ElementPool<TargetNavSpot>> pools = [];

    public void OnAwake(IslandGameplayManager manager)
    {
        foreach (var template in defaultPoolPrefabs) CreatePool(template);
    }

    ElementPool<TargetNavSpot> CreatePool(TargetNavSpot template)
    {
        var home = new SceneObject(template.Name);
        Object.Add(home);
        return pools[template] = new(template.Clone(home, "template"));
    }

    public ElementPool<TargetNavSpot> GetPool(TargetNavSpot template)
    {
        if (pools.TryGetValue(template, out var pool)) return pool;
        Log.Warning($"NavSpotPoolManager - creating NavSpotPool on-the-fly for {template.Name}, please add to the default pools list");
        return CreatePool(template);
    }

    public IEnumerator OnSetup(Island island)
    {
        foreach (var pool in pools.Values)
        {
            for (var i = pool.GetTotalCount(); i < island.navSpotter.spots.Count; i++)
            {
                pool.Grow();
                yield return null;
            }
        }
    }

    public void OnWipe(Island island)
    {
        foreach (var pool in pools.Values) pool.ReturnAll();
    }
}
