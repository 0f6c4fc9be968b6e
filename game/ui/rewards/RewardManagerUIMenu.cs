using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// What was won: all that comes together lies on one card. Coins, gems, bread and runes fly to their purses by themselves. For heroes, gear
/// and other things the card waits, since the player may want to read about them.
/// </summary>
public sealed class RewardManagerUIMenu : UIScreen
{
    const float cell = 170, width = 1200, gap = 44, height = 640, lowHeight = 470;

    /// <summary>More things than these have to be scrolled.</summary>
    const int most = 4;

    /// <summary>Seconds for which currencies are seen before they fly.</summary>
    const float glimpse = 0.4f;

    static readonly AudioEventReference coins = "UI/Market/CoinsGained", gems = "UI/Market/GemsGained", things = "UI/Market/Common";

    readonly List<BaseItemPoolItem> items = [];
    readonly Dictionary<(InfoRecord.InfoKind, int, int), BaseItemPoolItem> heaps = [];
    readonly List<(RewardList won, Action? onClosed, int times)> waiting = [];
    readonly ScrollView view = new() { Vertical = false };
    readonly RectTransform card = new() { SizeDelta = new(width, height) };
    SceneObject row = null!, dim = null!, take = null!, title = null!;
    Action? onClosed;

    /// <summary>Whether something lies on the card that the player has to take.</summary>
    bool isWaited;

    public static SceneObject Build()
    {
        const float room = 76;    // for the words below a cell
        var menu = new RewardManagerUIMenu { _wantsBackButton = false, TopResource = true, beginsAtLamp = true };
        menu.row = new("Things", new RectTransform { SizeDelta = new(0, cell) })
        {
            new RowLayout { Spacing = gap, Padding = new(gap, 0, gap, 0), Alignment = new(0.5f) }, new SizeFitter { FitsHeight = false },
        };
        menu.view.Content = (RectTransform)menu.row.Transform;
        var anywhere = new UIPointerReceiver();
        anywhere.click += (_, _) => menu.CloseMenu();
        menu.title = new("Title", Place.AcrossTop(Panels.largeInset, 50, 90))
        {
            Lettering.Name("UI/Common/Congratulations", Lettering.islandName),
        };
        menu.take = Controls.Button("Take", RectTransform.At(new(0.5f, 0), new(400, 104), new(0, 48)), "Receive", menu.CloseMenu,
            leads: true);
        var growing = new UIVisibilityScaleFade();
        menu.entrance = [growing];
        var screen = Screens.Over("Won", menu, new SceneObject("Card", menu.card)
        {
            Panels.Sheet(Panels.largeRadius), growing, new CanvasGroup(), menu.title,
            new SceneObject("Window", Place.AcrossTop(30, 108, cell + 2 * room))
            {
                new RectMask(), new EmptyGraphic(), menu.view, new UIMenuFocusScroller(), menu.row,
            },
            menu.take,
        });
        menu.dim = screen.Child("Dim")!;
        menu.dim.Add(anywhere);
        return screen;
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        RewardManager.Instance.menu = ShowRewards;
    }

    /// <summary>A card would hide a battle, which goes on behind it. Before and after it there is time.</summary>
    static bool isFighting => IslandGameplayManager.HasInstance
        && IslandGameplayManager.Instance.islandStateTree is { startGameState.IsActive: true, loadoutState.IsActive: false };

    /// <param name="onClosed">Called when the player has seen it.</param>
    /// <param name="times">How many times as much as usual it is. The amounts are marked with that.</param>
    public void ShowRewards(RewardList won, Action? onClosed, int times)
    {
        if (isFighting)
        {
            waiting.Add((won, onClosed, times));
            if (waiting.Count == 1) StartRoutine(ShowAfterBattle(), whileOff: true);
            return;
        }
        this.onClosed += onClosed;
        foreach (var record in RewardManager.ToRewardInfos(won.Reward, sort: false)) Add(record, times);
        UiSounds.Post(won.Reward[0] is not { Type: ERewardType.ResourceType } first ? things
            : first.Id == (int)ResourceId.Diamond ? gems : coins);
        if (isOpen) return;
        var isBrief = !isWaited;
        (dim.Active, take.Active) = (!isBrief, !isBrief);
        card.SizeDelta = new(isBrief ? Math.Min(width, 360 + items.Count * (cell + gap)) : width, isBrief ? lowHeight : height);
        if (isBrief)
        {
            ShowBriefly();
            return;
        }
        OpenMenu();
        view.HorizontalPosition = 0;    // a closed card doesn't know yet how long its row is
        Get<CanvasGroup>()!.BlocksPointer = true;    // also if the card was there already, only for a moment
    }

    void Add(InfoRecord record, int times)
    {
        isWaited |= record is not ResourceData;
        if (heaps.TryGetValue((record.Kind, record.Id, times), out var heap))
        {
            heap.AddCount(BaseItemPoolItem.CountOf(record));
            return;
        }
        var item = BaseItemManager.Instance.TakeCell();
        items.Add(item);
        heaps.Add((record.Kind, record.Id, times), item);
        row.Add(item.Object);
        item.Setup(record, times, clickable: true);
        ((RectTransform)item.Transform).SizeDelta = new(cell);
        view.Horizontal = items.Count > most;
        view.HorizontalPosition = 0;
    }

    /// <summary>Shows the card over whatever the player is doing, which it doesn't hinder.</summary>
    void ShowBriefly()
    {
        if (visibility is { visible: true }) return;    // something more has come
        Object.SiblingIndex = int.MaxValue;
        foreach (var part in entrance) part.SetVisible(false, instant: true);
        visibility.SetVisible(true, instant: false);
        foreach (var part in entrance) part.SetVisible(true, instant: false);
        Get<CanvasGroup>()!.BlocksPointer = false;
        StartRoutine(LeaveSoon());
    }

    IEnumerator LeaveSoon()
    {
        yield return Wait.RealSeconds(glimpse);
        if (isOpen) yield break;
        visibility.SetVisible(false, instant: false);
        PutAway();
    }

    IEnumerator ShowAfterBattle()
    {
        while (Stack.Instance.islandState.IsActive || FogVeil.amount > 0) yield return null;
        var all = waiting.ToList();
        waiting.Clear();
        foreach (var (won, onClosed, times) in all) ShowRewards(won, onClosed, times);
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        base.CloseMenu();
        PutAway();
    }

    void PutAway()
    {
        foreach (var item in items) item.FlyToPurse();
        BaseItemManager.DestroyCells(items);
        heaps.Clear();
        isWaited = false;
        var done = onClosed;
        onClosed = null;
        done?.Invoke();
    }
}
