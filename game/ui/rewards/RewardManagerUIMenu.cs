using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What was won: one parcel from the server after the other. A press anywhere takes it.</summary>
public sealed class RewardManagerUIMenu : UIScreen
{
    const float cell = 170, width = 1200;

    static readonly AudioEventReference coins = "UI/Market/CoinsGained", gems = "UI/Market/GemsGained", things = "UI/Market/Common";

    readonly List<BaseItemPoolItem> items = [];
    readonly Queue<(RewardList won, Action? onClosed, bool showDouble)> waiting = [];
    SceneObject row = null!;
    Action? onClosed;

    public static SceneObject Build()
    {
        var menu = new RewardManagerUIMenu { _wantsBackButton = false, TopResource = true, beginsAtLamp = true };
        menu.row = new("Things", Place.InMiddle(width - 120, cell, 30)) { new RowLayout { Spacing = 44, Alignment = new(0.5f) } };
        var anywhere = new UIPointerReceiver();
        anywhere.click += (_, _) => menu.CloseMenu();
        var screen = Screens.Dialog("Won", menu, new(width, 640),
            new SceneObject("Title", Place.AcrossTop(Panels.largeInset, 50, 90))
            {
                Lettering.Name("UI/Common/Congratulations", Lettering.islandName),
            },
            menu.row,
            Controls.Button("Take", Place.InMiddle(400, 104, -220), "Receive", menu.CloseMenu, leads: true));
        screen.Child("Dim")!.Add(anywhere);
        return screen;
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        RewardManager.Instance.menu = ShowRewards;
    }

    /// <param name="onClosed">Called when the player has seen it.</param>
    /// <param name="showDouble">Whether the amounts are marked as doubled.</param>
    public void ShowRewards(RewardList won, Action? onClosed, bool showDouble)
    {
        if (isOpen)
        {
            waiting.Enqueue((won, onClosed, showDouble));
            return;
        }
        this.onClosed = onClosed;
        foreach (var record in RewardManager.ToRewardInfos(won.Reward, sort: false))
        {
            var item = BaseItemManager.Instance.TakeCell();
            items.Add(item);
            row.Add(item.Object);
            item.Setup(record, showDouble, clickable: true);
            ((RectTransform)item.Transform).SizeDelta = new(cell);
        }
        UiSounds.Post(won.Reward[0] is not { Type: ERewardType.ResourceType } first ? things
            : first.Id == (int)ResourceId.Diamond ? gems : coins);
        OpenMenu();
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        base.CloseMenu();
        foreach (var item in items) item.FlyToPurse();
        BaseItemManager.DestroyCells(items);
        var done = onClosed;
        onClosed = null;
        done?.Invoke();
        if (!isOpen && waiting.TryDequeue(out var next)) ShowRewards(next.won, next.onClosed, next.showDouble);
    }
}
