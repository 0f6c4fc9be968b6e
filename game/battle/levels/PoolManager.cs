namespace Varnhold.Skerrywar;

/// <summary>Has the templates of a battle make their copies before it starts, and collects the copies after it.</summary>
public sealed class PoolManager : Singleton<PoolManager>,
    IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland, IslandGameplayManager.IExitCampaign
{
    public SelfPoolingPrefab[] DefaultPools = [];

    SceneObject? holder;

    /// <summary>What all copies hang below, template by template.</summary>
    public SceneObject container => holder ??= Object.Add(new SceneObject("Container"));

    /// <summary>A template's work a frame.</summary>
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
