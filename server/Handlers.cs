using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar.Server;

/// <summary>Finds the method that does a command.</summary>
sealed class Handlers(ServerSettings settings)
{
    public delegate IMessage? Handler(Turn turn, Any? request);

    readonly Dictionary<string, Handler> all = new()
    {
        ["activity.sevenDayInfo"] = Plain(Days.Gifts),
        ["activity.receiveSevenDayReward"] = With<ReceiveSevenDayRewardRequest>(Days.TakeGift),
        ["advert.getAdvertPushInfo"] = With<GetAdvertPushInfo>(Films.Take),
        ["advert.receiveLookAdReward"] = Plain(Films.TakeGems),
        ["advert.skipAdvert"] = With<SkipAdvertRequest>(Films.Skip),
        ["battle.start"] = With<BattleStartRequest>(Battles.Start),
        ["battle.update"] = With<BattleUpdateRequest>(Battles.Update),
        ["battle.end"] = With<BattleEndRequest>(Battles.End),
        ["battle.skip"] = With<BattleSkipRequest>(Battles.Skip),
        ["battle.acceptReward"] = Plain(Battles.Accept),
        ["battleToken.receiveReward"] = With<ReceiveBattleTokenRewardRequest>(Passes.Take),
        ["buy.buyStrength"] = Plain(Oven.Buy),
        ["draw.drawInfo"] = Plain(Market.Chests),
        ["draw.drawCard"] = With<DrawCardRequest>(Market.OpenChest),
        ["evaluate.getEvaluateReward"] = Plain(Gifts.ForRating),
        ["giftCode.receiveReward"] = With<ReceiveRewardRequest>((turn, request) => Gifts.ForWord(turn, request, settings.giftWords)),
        ["hero.getAllHeroInfo"] = Plain(Heroes.All),
        ["hero.upgradeHp"] = With<UpgradeHpRequest>(Heroes.UpgradeHp),
        ["hero.upgradeAttack"] = With<UpgradeAttackRequest>(Heroes.UpgradeAttack),
        ["hero.upgradeStage"] = With<UpgradeStageRequest>(Heroes.UpgradeStage),
        ["hero.upgradeSkill"] = With<UpgradeSkillRequest>(Heroes.UpgradeSkill),
        ["hero.upgradeEquip"] = With<UpgradeEquipRequest>(Heroes.UpgradeEquip),
        ["hero.upgradeJob"] = With<UpgradeJobRequest>(Heroes.UpgradeJob),
        ["hero.compound"] = With<HeroCompoundRequest>(Heroes.Compound),
        ["item.useItem"] = With<UseItemRequest>(Heroes.UseItem),
        ["mail.getAll"] = Plain(Mail.All),
        ["mail.receiveMail"] = With<ReceiveMailRequest>(Mail.Take),
        ["mail.deleteMail"] = With<DeleteMailRequest>(Mail.Delete),
        ["mail.deleteAllMail"] = Plain(Mail.DeleteTaken),
        ["recharge.createOrder"] = With<CreateOrderRequest>(
            (turn, request) => settings.StoreKey is null ? throw new Refusal(Reason.Failed) : Orders.Create(turn, request)),
        ["recharge.Open"] = static (_, _) => null,
        ["recharge.receiveCardReward"] = With<ReceiveCardRewardRequest>(Purchases.TakeDailyGems),
        ["shop.allShopInfo"] = Plain(Market.AllShops),
        ["shop.shopInfo"] = With<GetShopInfoRequest>(Market.Shop),
        ["shop.buyGoods"] = With<BuyGoodsRequest>(Market.Buy),
        ["story.info"] = Plain(Islands.Villages),
        ["story.getAutoStoryReward"] = Plain(Islands.Collect),
        ["story.GoToNetChapter"] = With<GetNextChapterRequest>(Islands.OpenChapter),
        ["task.info"] = Plain(Tasks.All),
        ["task.receiveTaskReward"] = With<ReceiveTaskRewardRequest>(Tasks.Take),
    };

    /// <summary>Does a command. Gives the reply's message, if the command has one.</summary>
    /// <exception cref="Refusal">The command may not be done, or does not exist.</exception>
    public IMessage? Do(string command, Turn turn, Any? request) =>
        all.TryGetValue(command, out var handler) ? handler(turn, request) : throw new Refusal(Reason.Failed);

    static Handler Plain(Func<Turn, IMessage?> work) => (turn, _) => work(turn);

    static Handler With<T>(Func<Turn, T, IMessage?> work) where T : class, IMessage<T>, new() =>
        (turn, request) => work(turn, Unpack<T>(request) ?? throw new Refusal(Reason.Failed));

    static T? Unpack<T>(Any? request) where T : class, IMessage<T>, new()
    {
        try { return request is not null && request.TryUnpack<T>(out var message) ? message : null; }
        catch (InvalidProtocolBufferException) { return null; }
    }
}
