using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>What a cell shows of something that can be won.</summary>
/// <param name="IconName">Name of the picture.</param>
public readonly record struct ShowRewardEntry(long Amount, string IconName)
{
    public static ShowRewardEntry Of(ShowReward reward) => reward.Type switch
    {
        ERewardType.ResourceType => new(reward.Count, ResourceData.Create(reward.Id, reward.Count).icon),
        ERewardType.ItemType => new(reward.Count, ItemData.Create(reward.Id, reward.Count).icon),
        ERewardType.HeroType => new(0, HarbingerData.CreateDisplay(reward.Id).sprite),
        _ => default,
    };
}
