using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The rewards of a battle that the player has skipped. They are his once he takes them.</summary>
public sealed class LoadoutRewardUI : UIScreen
{
    const float width = 1000, cell = 140, buttonHeight = 112;

    readonly List<BaseItemPoolItem> cells = [];
    SceneObject row = null!;
    UIClickable take = null!, twice = null!;
    string context = "";

    /// <summary>Asks the server for the things. It is the same command each time, so that nothing comes twice.</summary>
    BattleAcceptRewardCommand accept = null!;

    public static SceneObject Build()
    {
        var menu = new LoadoutRewardUI { _wantsBackButton = false, _androidBackButton = false, beginsAtLamp = true };
        menu.row = new("Things", Place.InMiddle(width, cell, 56)) { new RowLayout { Spacing = 56, Alignment = new(0.5f) } };
        var take = Controls.Button("Take", new() { SizeDelta = new(380, buttonHeight) }, "Receive", menu.Take, leads: true);
        var twice = Controls.Button("Twice", new() { SizeDelta = new(480, buttonHeight) }, "RESULT/DOUBLE", menu.TakeTwice,
            size: 46).WithFilm();
        (menu.take, menu.twice) = (take.Get<UIClickable>()!, twice.Get<UIClickable>()!);
        return Screens.Dialog("Rewards", menu, new(width, 580),
            new SceneObject("Title", Place.AcrossTop(Panels.largeInset, 48, 90))
            {
                Lettering.Name("LOADOUT/SKIPPED", Lettering.islandName),
            },
            menu.row, new("Buttons", Place.AtBottom(0, 56, width, buttonHeight))
            {
                new RowLayout { Spacing = 24, Alignment = new(0.5f) }, twice, take,
            });
    }

    /// <param name="context">The island, as films have to know it.</param>
    public void ShowRewards(RewardList list, string context)
    {
        this.context = context;
        BaseItemManager.DestroyCells(cells);
        foreach (var thing in RewardManager.ToRewardInfos(list.Reward, sort: true))
        {
            var shown = BaseItemManager.Instance.TakeCell();
            cells.Add(shown);
            shown.Object.SetParent(row, keepWorldPose: false);
            ((RectTransform)shown.Transform).SizeDelta = new(cell);
            shown.Setup(thing, times: 1, clickable: true);
        }
        accept = new()
        {
            callback = _ => CloseMenu(),
            onFailure = reason =>
            {
                if (reason is null) Lock(false);    // there was no answer, so the player may try again
                else CloseMenu();
            },
        };
        Lock(false);
        twice.Object.Active = ADManager.Instance.IsAvailable(Film.DoubleSpoils);
        OpenMenu();
    }

    void Take()
    {
        Lock(true);
        accept.Send();
    }

    void TakeTwice()
    {
        Lock(true);
        ADManager.Instance.PlayAd(Film.DoubleSpoils, context, gift =>
        {
            if (gift is null)
            {
                Lock(false);
                return;
            }
            CloseMenu();
            RewardManager.Instance.Show(gift.RewardList, times: 2);
        });
    }

    /// <summary>Closes both buttons after the first answer, so that nothing is taken twice.</summary>
    void Lock(bool on) => take.disabled = twice.disabled = on;
}
