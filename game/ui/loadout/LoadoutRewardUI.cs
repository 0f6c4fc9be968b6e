using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What a battle brings that the player has skipped. It is his once he takes it.</summary>
public sealed class LoadoutRewardUI : UIScreen
{
    const float width = 1000, cell = 140;

    readonly List<BaseItemPoolItem> cells = [];
    SceneObject row = null!;
    UIClickable take = null!;

    /// <summary>Asks the server for the things. It is the same command each time, so that nothing comes twice.</summary>
    BattleAcceptRewardCommand accept = null!;

    public static SceneObject Build()
    {
        var menu = new LoadoutRewardUI { _wantsBackButton = false, _androidBackButton = false };
        menu.row = new("Things", Place.InMiddle(width, cell, 56)) { new RowLayout { Spacing = 56, Alignment = new(0.5f) } };
        var take = Controls.Button("Take", Place.AtBottom((width - 400) / 2, 56, 400, 112), "Receive", menu.Take, leads: true);
        menu.take = take.Get<UIClickable>()!;
        return Screens.Dialog("Rewards", menu, new(width, 580),
            new SceneObject("Title", Place.AcrossTop(Panels.largeInset, 48, 90)) { Lettering.Name("LOADOUT/SKIPPED", Lettering.islandName) },
            menu.row, take);
    }

    public void ShowRewards(RewardList list)
    {
        BaseItemManager.DestroyCells(cells);
        foreach (var thing in RewardManager.ToRewardInfos(list.Reward, sort: true))
        {
            var shown = BaseItemManager.Instance.TakeCell();
            cells.Add(shown);
            shown.Object.SetParent(row, keepWorldPose: false);
            ((RectTransform)shown.Transform).SizeDelta = new(cell);
            shown.Setup(thing, showDouble: false, clickable: true);
        }
        accept = new()
        {
            callback = _ => CloseMenu(),
            onFailure = reason =>
            {
                if (reason is null) take.disabled = false;    // there was no answer, so the player may try again
                else CloseMenu();
            },
        };
        take.disabled = false;
        OpenMenu();
    }

    void Take()
    {
        take.disabled = true;
        accept.Send();
    }
}
