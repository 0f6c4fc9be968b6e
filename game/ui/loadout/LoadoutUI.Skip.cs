using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

public sealed partial class LoadoutUI
{
    LoadoutRewardUI rewards = null!;
    UIClickable m_SkipBattleButton = null!;
    bool isSkipping;

    /// <summary>Seen only where a battle can be skipped.</summary>
    SceneObject Skip()
    {
        var skip = Controls.Button("Skip", Place.AtBottomRight(edge, edge + 128 + 28, 260, 88), "BATTLE/BEFORE/SKIP", OnSkipBattleBtnClick);
        m_SkipBattleButton = skip.Get<UIClickable>()!;
        return skip;
    }

    void RefreshSkipButton(PlayerData player) => m_SkipBattleButton.Object.Active = campaign.isChapter
        && player.FindLevelProgress(level.levelState.StoryID) is { Won: true } record && record.Stars.TrueForAll(static star => star != 0)
        && (player.skipBattleRemaining > 0 || PrivilegeManager.HasPrivilege(PrivilegeKind.SkipBattle));

    void OnSkipBattleBtnClick() => MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO,
        new Words("LOADOUT/SKIP").With("Count", Prices.OfBattle.count.ToString(CultureInfo.InvariantCulture)), RequestSkipBattle);

    void RequestSkipBattle()
    {
        if (isSkipping || !HasBread()) return;
        isSkipping = true;
        new BattleSkipCommand(level.levelState.StoryID)
        {
            callback = reply =>
            {
                isSkipping = false;
                DataManager.Player!.SetSkipBattleUsed(reply.SkipBattleFreeCount);
                Refresh();
                rewards.ShowRewards(reply.Reward);
            },
            onFailure = _ => isSkipping = false,
        }.Send();
    }
}
