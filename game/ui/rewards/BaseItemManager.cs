using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Hands out the cells in which all screens show currencies, things and heroes, and tells what they are when one is pressed.
/// </summary>
public sealed class BaseItemManager : Singleton<BaseItemManager>, IGameSetup
{
    readonly List<ShowRewardEntry> entries = [];
    BaseItemPoolItem template = null!;
    ElementPool<BaseItemPoolItem> pool = null!;
    SceneObject desNode = null!;
    readonly RectTransform bubble = new() { SizeDelta = new(600, 224) };
    Label desText = null!;
    readonly Label title = Lettering.Name(default, Lettering.button, Palette.paper);

    public static SceneObject Build()
    {
        const float wholeScreen = 9000;
        var manager = new BaseItemManager { desText = Lettering.Story(default, Lettering.note, Palette.paper) };
        (manager.desText.Alignment, manager.desText.BestFit, manager.desText.SmallestSize) = (TextAlignment.UpperCentre, true, 28);
        var cell = BaseItemPoolItem.Build();
        manager.template = cell.Get<BaseItemPoolItem>()!;
        var closing = new UIPointerReceiver();
        closing.pointerDown += (_, _) => manager.CloseDes();
        manager.desNode = new("DesNode", new RectTransform { SizeDelta = default })
        {
            new SceneObject("Anywhere", Place.InMiddle(wholeScreen, wholeScreen)) { new EmptyGraphic(), closing },
            new SceneObject("Bubble", manager.bubble)
            {
                new RoundedBox { Radius = Panels.smallRadius, Colour = Palette.ink, CatchesPointer = false },
                new SceneObject("Name", Place.AcrossTop(28, 18, 58)) { manager.title },
                new SceneObject("Text", Place.Within(28, 76, 28, 16)) { manager.desText },
            },
        };
        manager.desNode.Active = false;
        return new("Items", Place.All()) { manager, cell, new SceneObject("SpawnNode", Place.All()) { Active = false }, manager.desNode };
    }

    public void OnGameAwake()
    {
        pool = new(template, Object.Child("SpawnNode"));
        UIManager.Instance.topChanged += _ => CloseDes();    // keys close a screen without a press on it
    }

    /// <summary>Lends a cell. The caller hangs it in its place and then sets it up.</summary>
    public BaseItemPoolItem TakeCell() => pool.Get();

    /// <summary>Takes back the cells of a screen that closes.</summary>
    public static void DestroyCells(List<BaseItemPoolItem> cells)
    {
        foreach (var cell in cells)
            if (cell.IsAlive()) cell.Object.Destroy();
        cells.Clear();
    }

    /// <summary>Says above a cell what it shows, until the next press.</summary>
    public void OpenDes(BaseItemPoolItem cell) => OpenDes((RectTransform)cell.Transform, cell.NameKey, cell.DescriptionKey);

    void OpenDes(RectTransform place, string name, string text)
    {
        const float gap = 12, edge = 24;
        (title.words, desText.words) = (name, text);
        desNode.Active = true;
        desNode.Transform.Position = place.TransformPoint(place.Rect.Centre.WithZ());
        // It keeps inside the screen, also for what is pressed at its edge.
        var (screen, at, size) = (((RectTransform)Transform).Rect, desNode.Transform.LocalPosition.XY(), bubble.SizeDelta);
        var aside = Math.Clamp(at.X, screen.Min.X + edge + size.X / 2, screen.Max.X - edge - size.X / 2) - at.X;
        var above = (place.Size.Y + size.Y) / 2 + gap;
        var isRoom = at.Y + above + size.Y / 2 < screen.Max.Y - edge;
        bubble.AnchoredPosition = new(aside, isRoom ? above : -above);
    }

    /// <summary>Tells what a price or gift is for: heroes and gear have their page in the handbook, all else gets words above it.</summary>
    /// <param name="at">What was pressed.</param>
    public void Explain(ShowResData thing, Component at)
    {
        var gear = thing.entryType == ERewardType.ItemType ? BaseItemPoolItem.EquipIdOfItem(thing.Id) : 0;
        if (thing.entryType == ERewardType.HeroType && BaseItemPoolItem.Explain(InfoRecord.InfoKind.Hero, thing.Id)
            || gear > 0 && BaseItemPoolItem.Explain(InfoRecord.InfoKind.Equip, gear)) return;
        Explain(at, thing.name ?? "", thing.describe ?? "");
    }

    /// <summary>Lets a cell with a price or a gift explain it when it is pressed.</summary>
    /// <param name="ground">What glows.</param>
    public static SceneObject Explaining(SceneObject cell, RoundedBox ground, Func<ShowResData?> thing) => Telling(cell, ground, () =>
    {
        if (thing() is { } shown) Instance.Explain(shown, ground);
    });

    /// <summary>Lets a cell say something when it is pressed. It glows while keys or a gamepad are on it.</summary>
    /// <param name="ground">What glows.</param>
    /// <param name="explain">Says it above the cell.</param>
    public static SceneObject Telling(SceneObject cell, RoundedBox ground, Action explain)
    {
        cell.Pressable(explain);
        cell.Get<UINavigable>()!.focusChanged += isOn =>
        {
            ground.Glow = new(isOn ? Palette.glow : Colour.Clear, 10, Spread: 8);
            if (!isOn) Instance.CloseDes();
        };
        return cell;
    }

    /// <param name="name">The term of the name of what was pressed, and of what there is to say about it.</param>
    public void Explain(Component at, string name, string text) => OpenDes((RectTransform)at.Transform, name, text);

    public void CloseDes() => desNode.Active = false;

    /// <summary>Turns what the server shows beforehand into what a <see cref="BaseItemCell"/> shows.</summary>
    /// <returns>The entries. The list is the same one each time.</returns>
    public List<ShowRewardEntry> ToShowRewardEntries(ShowRewardList list)
    {
        entries.Clear();
        entries.AddRange(list.ShowReward.Select(ShowRewardEntry.Of));
        return entries;
    }
}
