using Varnhold.Skerrywar.RaidPlanning;
using static Varnhold.Skerrywar.LevelObjectReference;

namespace Varnhold.Skerrywar;

/// <summary>Makes the nodes for the levels of a voyage.</summary>
sealed class VoyageLevels : CampaignComponent, ICampaignGenerator
{
    /// <summary>Shore that the first ship needs, and by how much each raider adds to it.</summary>
    const float firstShore = 2, shorePerBounty = 0.025f;

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        foreach (var state in campaign.save.levelStates)
        {
            var node = Spawn(state, campaign.difficultySettings);
            campaign.levels.Add(node);
            Object.Add(new SceneObject($"Island {state.index + 1}") { node, new SceneObject("Island") { new IslandProxy() } });
            yield return new("VoyageLevels");
        }
        campaign.CountStepsFromUnlock();
        foreach (var node in campaign.levels)
            for (var steps = node.Setup(); steps.MoveNext();) yield return steps.Current;
    }

    LevelNode Spawn(LevelState state, CampaignDifficultySettings settings)
    {
        var node = new LevelNode
        {
            difficultySettings = settings, minimumBeach = firstShore + shorePerBounty * state.totalBounty,
        };
        LevelObjectRegistry.CollectReferenced(state, LevelObjectKind.Grass, state.Grasses);
        LevelObjectRegistry.CollectReferenced(state, LevelObjectKind.Forest, state.Forestes);
        var raiders = new List<VikingReference>();
        LevelObjectRegistry.CollectReferenced(state, LevelObjectKind.Enemy, raiders);
        var strength = settings.raiderStrength.Value(state.stepsFromStart, state.stepsFromEnd, CampaignSave.LevelFraction(state), 0);
        state.enemyTypes = raiders.ToDictionary(static raider => raider.kind, _ => (int)MathF.Round(strength));
        node.SetLevelState(state, Raiders.references);
        if (LevelObjectRegistry.FirstReferenced<RaidShipList>(state) is { } fleet) node.longships.AddRange(fleet.ships);
        return node;
    }
}
