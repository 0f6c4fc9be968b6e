using System.Globalization;
using Proto;
using Qel.Utilities;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

public sealed partial class LoadoutUI
{
    const float buttonHeight = 88, buttonGap = 24;

    LoadoutRewardUI rewards = null!;
    UIClickable m_SkipBattleButton = null!, attackAd = null!, hpAd = null!;

    /// <summary>How many battles can still be skipped today.</summary>
    Text m_SurplusText = null!;

    Label m_AttackLabel = null!;

    /// <summary>The signs of films on the buttons that skip the battle and that make blows stronger. Neither always shows a film.</summary>
    FilmMark m_AdIcon = null!, m_adIcon1 = null!;

    bool isSkipping, hasAllStars;

    string Context => level.levelState.StoryID.ToString(CultureInfo.InvariantCulture);

    /// <summary>What can be done besides defending the island. Each button is seen only while it does something.</summary>
    SceneObject MoreWays()
    {
        var skip = Controls.Button("Skip", new() { SizeDelta = new(300, buttonHeight) }, "BATTLE/BEFORE/SKIP", OnSkipBattleBtnClick)
            .WithFilm();
        var attack = Controls.Button("Attack", new() { SizeDelta = new(440, buttonHeight) }, "AdUpAttack", WatchAdForAttack).WithFilm();
        var cheer = Controls.Button("Cheer", new() { SizeDelta = new(360, buttonHeight) }, "LOADOUT/CHEER", WatchAdForVitality).WithFilm();
        (m_SkipBattleButton, attackAd, hpAd) = (skip.Get<UIClickable>()!, attack.Get<UIClickable>()!, cheer.Get<UIClickable>()!);
        m_SkipBattleButton.disabledClicked += SayWhyNot;
        (m_AdIcon, m_adIcon1) = (skip.GetBelow<FilmMark>(inactive: true)!, attack.GetBelow<FilmMark>(inactive: true)!);
        m_AttackLabel = attack.GetBelow<Label>(inactive: true)!;
        var surplus = Marks.Counter(RectTransform.At(Vector2.One, new(54), new(4, 12)), 1);
        m_SurplusText = surplus.GetBelow<Text>(inactive: true)!;
        skip.Add(surplus);
        return new("More", Place.AtBottomRight(edge, edge + 128 + buttonGap, startWidth * 3, buttonHeight))
        {
            new RowLayout { Spacing = buttonGap, Alignment = new(1, 0.5f) }, cheer, attack, skip,
            new TallPlace(Place.AtBottomRight(edge, edge + LoadoutFightTargetInfo.tallHeight + buttonGap, startWidth * 3, buttonHeight)),
        };
    }

    void RefreshMoreWays(PlayerData player)
    {
        var record = campaign.isChapter ? player.FindLevelProgress(level.levelState.StoryID) : null;
        m_SkipBattleButton.Object.Active = record is { Won: true };
        hasAllStars = record?.Stars.TrueForAll(static star => star != 0) ?? false;
        m_SkipBattleButton.disabled = !hasAllStars || !IsSkippingFree(player) && !ADManager.Instance.IsAvailable(Film.SkippedBattle);
        m_AdIcon.isFilm = !IsSkippingFree(player);
        var films = ADManager.Instance.IsAvailable(Film.SkippedBattle) ? ADManager.TimesLeft(Film.SkippedBattle) : 0;
        var left = player.skipBattleRemaining + films;
        m_SurplusText.Value = IntStringCache.GetNumber(left);
        m_SurplusText.Object.Parent!.Active = left > 0 && hasAllStars && !PrivilegeManager.HasPrivilege(PrivilegeKind.SkipBattle);
        hpAd.Object.Active = campaign.isChapter && ADManager.Instance.IsAvailable(Film.Cheer)
            && lineup.Any(static hero => hero.harbinger!.GetVitality() < HarbingerData.GetMaxVitality());
        var isAttackBoosted = campaign.isChapter && player.isAttackBoosted;
        attackAd.Object.Active = isAttackBoosted || campaign.isChapter && ADManager.Instance.IsAvailable(Film.StrongerBlows);
        attackAd.selected = isAttackBoosted;
        m_adIcon1.isFilm = !isAttackBoosted;
        m_AttackLabel.words = isAttackBoosted ? Words.Plain($"{new Words("UI/enhance/Attack")} x200%") : "AdUpAttack";
        foreach (var banner in banners)
            if (isAttackBoosted) banner.ShowAttackBoosted();
            else banner.ShowAttackNormal();
    }

    /// <summary>Tells why this battle can't be skipped.</summary>
    void SayWhyNot()
    {
        if (!hasAllStars) TipsManagerUIMenu.Instance.ShowTip("Error/TIPS/SweepStar");
        else if (PlatformSdk.Pay is null) TipsManagerUIMenu.Instance.ShowTip("LOADOUT/NO_SKIPS");
        else MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, "Error/TIPS/SweepMonthCard",
            static () => ShopRechargeDiamondsUIMenu.instance.OpenMenu());
    }

    static bool IsSkippingFree(PlayerData player) =>
        player.skipBattleRemaining > 0 || PrivilegeManager.HasPrivilege(PrivilegeKind.SkipBattle);

    void OnSkipBattleBtnClick()
    {
        if (!IsSkippingFree(DataManager.Player!)) Watch(Film.SkippedBattle, gift => rewards.ShowRewards(gift.RewardList, Context));
        else
        {
            var question = new Words("LOADOUT/SKIP").With("Count", Prices.OfBattle.count.ToString(CultureInfo.InvariantCulture));
            var left = PrivilegeManager.HasPrivilege(PrivilegeKind.SkipBattle) ? ""
                : "\n" + ShopResourceInfo.TimesLeft(DataManager.Player!.skipBattleRemaining);
            MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, Words.Plain(question + left), RequestSkipBattle);
        }
    }

    void RequestSkipBattle()
    {
        if (isSkipping || !isOpen || !HasBread()) return;
        isSkipping = true;
        new BattleSkipCommand(level.levelState.StoryID)
        {
            callback = OnSkipBattleReply, onFailure = _ => isSkipping = false,
        }.Send();
    }

    void OnSkipBattleReply(BattleSkipResponse reply)
    {
        isSkipping = false;
        DataManager.Player!.SetSkipBattleUsed(reply.SkipBattleFreeCount);
        if (!isOpen)
        {
            new BattleAcceptRewardCommand().Send();    // the player has sailed on meanwhile
            return;
        }
        Refresh();
        rewards.ShowRewards(reply.Reward, Context);
    }

    void WatchAdForAttack()
    {
        if (DataManager.Player is { isAttackBoosted: false }) Watch(Film.StrongerBlows);
    }

    /// <summary>Cheers the heroes up. The server has told their new morale when the film is over.</summary>
    void WatchAdForVitality() => Watch(Film.Cheer);

    void Watch(Film film, Action<AdvertInfoPush>? take = null) => ADManager.Instance.PlayAd(film, Context, gift =>
    {
        if (gift is not null) take?.Invoke(gift);
        Refresh();
    });
}
