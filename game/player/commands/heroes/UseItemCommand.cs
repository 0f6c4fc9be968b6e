using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Gives a hero something to wear, or to use up.</summary>
public sealed class UseItemCommand(long heroUuid, int itemId)
    : ReplyCommand<UseItemResponse>("item.useItem", new UseItemRequest { HeroUuid = heroUuid, ItemId = itemId, Count = 1 })
{
    protected override void Apply(UseItemResponse reply)
    {
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: false);
        if (reply.Equip is not null) DataManager.Player?.UpdateHarbingerEquip(heroUuid, reply.Equip);
        if (reply.Hero is not null) DataManager.Player?.UpdateHarbinger(reply.Hero);
    }
}
