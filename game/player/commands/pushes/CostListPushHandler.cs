using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes over what the server has taken for something, and how much is left.</summary>
public sealed class CostListPushHandler() : PushHandler<PushCostList>("push.costList")
{
    protected override void Apply(PushCostList message)
    {
        foreach (var cost in message.CostList?.Cost ?? [])
        {
            if (cost.Type is not (ERewardType.ResourceType or ERewardType.ItemType)) continue;
            var kind = cost.Type == ERewardType.ItemType ? PlayerChangeKind.Item : (PlayerChangeKind)cost.Id;
            DataManager.Player?.ApplyCost(kind, cost.Id, cost.CostCount, cost.Count);
        }
    }
}
