using Google.Protobuf;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>Something that the game asks its server. Some commands need no request, and some say nothing when they succeed.</summary>
public sealed record Command(string name, MessageParser? request, MessageParser? reply)
{
    /// <summary>Everything that the server does when asked.</summary>
    public static IReadOnlyDictionary<string, Command> All { get; } = new Command[]
    {
        new("activity.sevenDayInfo", null, SevenDayInfoResponse.Parser),
        new("activity.receiveSevenDayReward", ReceiveSevenDayRewardRequest.Parser, ReceiveSevenDayRewardResponse.Parser),
        new("advert.getAdvertPushInfo", GetAdvertPushInfo.Parser, LookAdvertInfo.Parser),
        new("advert.receiveLookAdReward", null, ReceiveLookAdRewardResponse.Parser),
        new("advert.skipAdvert", SkipAdvertRequest.Parser, null),
        new("battle.start", BattleStartRequest.Parser, BattleStartResponse.Parser),
        new("battle.update", BattleUpdateRequest.Parser, null),
        new("battle.end", BattleEndRequest.Parser, BattleEndResponse.Parser),
        new("battle.skip", BattleSkipRequest.Parser, BattleSkipResponse.Parser),
        new("battle.acceptReward", null, BattleAcceptRewardResponse.Parser),
        new("battleToken.receiveReward", ReceiveBattleTokenRewardRequest.Parser, ReceiveBattleTokenRewardResponse.Parser),
        new("buy.buyStrength", null, BuyStrengthResponse.Parser),
        new("draw.drawInfo", null, GetDrawInfoResponse.Parser),
        new("draw.drawCard", DrawCardRequest.Parser, DrawCardResponse.Parser),
        new("evaluate.getEvaluateReward", null, GetEvaluateRewardResponse.Parser),
        new("giftCode.receiveReward", ReceiveRewardRequest.Parser, ReceiveRewardResponse.Parser),
        new("hero.getAllHeroInfo", null, GetAllHeroInfoResponse.Parser),
        new("hero.upgradeHp", UpgradeHpRequest.Parser, UpgradeHpResponse.Parser),
        new("hero.upgradeAttack", UpgradeAttackRequest.Parser, UpgradeAttackResponse.Parser),
        new("hero.upgradeStage", UpgradeStageRequest.Parser, UpgradeStageResponse.Parser),
        new("hero.upgradeSkill", UpgradeSkillRequest.Parser, UpgradeSkillResponse.Parser),
        new("hero.upgradeEquip", UpgradeEquipRequest.Parser, UpgradeEquipResponse.Parser),
        new("hero.upgradeJob", UpgradeJobRequest.Parser, UpgradeJobResponse.Parser),
        new("hero.compound", HeroCompoundRequest.Parser, HeroCompoundResponse.Parser),
        new("item.useItem", UseItemRequest.Parser, UseItemResponse.Parser),
        new("mail.getAll", null, GetAllMailResponse.Parser),
        new("mail.receiveMail", ReceiveMailRequest.Parser, ReceiveMailResponse.Parser),
        new("mail.deleteMail", DeleteMailRequest.Parser, null),
        new("mail.deleteAllMail", null, null),
        new("recharge.createOrder", CreateOrderRequest.Parser, CreateOrderResponse.Parser),
        new("recharge.Open", RechargeOpenRequest.Parser, null),
        new("recharge.receiveCardReward", ReceiveCardRewardRequest.Parser, ReceiveCardRewardResponse.Parser),
        new("shop.allShopInfo", null, GetAllShopInfoResponse.Parser),
        new("shop.shopInfo", GetShopInfoRequest.Parser, GetShopInfoResponse.Parser),
        new("shop.buyGoods", BuyGoodsRequest.Parser, BuyGoodsResponse.Parser),
        new("story.info", null, GetStoryInfoResponse.Parser),
        new("story.getAutoStoryReward", null, GetAutoStoryRewardResponse.Parser),
        new("story.GoToNetChapter", GetNextChapterRequest.Parser, GetNextChapterResponse.Parser),
        new("task.info", null, GetTaskInfoResponse.Parser),
        new("task.receiveTaskReward", ReceiveTaskRewardRequest.Parser, ReceiveTaskRewardResponse.Parser),
    }.ToDictionary(static command => command.name);
}
