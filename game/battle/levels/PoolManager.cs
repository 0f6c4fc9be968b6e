namespace Varnhold.Skerrywar;

/// <summary>Lets the templates of a battle make their copies before it starts, and collects the copies after it.</summary>
public sealed class PoolManager : Singleton<PoolManager>,
    IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland, IslandGameplayManager.IExitCampaign
{
    public SelfPoolingPrefab[] DefaultPools = [];

    SceneObject? holder;

    /// <summary>Holds all copies, template by template.</summary>
    public SceneObject container => holder ??= Object.Add(new SceneObject("Container"));

    /// <summary>Makes the copies of one template in each frame.</summary>
    public IEnumerator OnSetup(Island island)
    {
        foreach (var template in DefaultPools)
        {
            yield return null;
            template.Initialize();
            yield return null;
            template.RepairPool();
        }
        yield return null;
    }

    public void OnWipe(Island island)
    {
        foreach (var instance in container.AllBelow<SelfPoolingPrefab>()) instance.ReturnToPool();
    }

    public void OnExitCampaign(CampaignManager manager, Campaign campaign)
    {
        foreach (var template in DefaultPools) template.Clear();
    }
}
