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
    Label desText = null!;

    public static SceneObject Build()
    {
        const float width = 560, height = 170, wholeScreen = 9000;
        var manager = new BaseItemManager { desText = Lettering.Story(default, Lettering.note, Palette.paper) };
        manager.desText.Alignment = TextAlignment.MiddleCentre;
        var cell = BaseItemPoolItem.Build();
        manager.template = cell.Get<BaseItemPoolItem>()!;
        var closing = new UIPointerReceiver();
        closing.pointerDown += (_, _) => manager.CloseDes();
        manager.desNode = new("DesNode", new RectTransform { SizeDelta = default })
        {
            new SceneObject("Anywhere", Place.InMiddle(wholeScreen, wholeScreen)) { new EmptyGraphic(), closing },
            new SceneObject("Bubble", new RectTransform { Pivot = new(0.5f, 0), SizeDelta = new(width, height) })
            {
                new RoundedBox { Radius = Panels.smallRadius, Colour = Palette.ink, CatchesPointer = false },
                new SceneObject("Text", Place.All(28)) { manager.desText },
            },
        };
        manager.desNode.Active = false;
        return new("Items", Place.All()) { manager, cell, new SceneObject("SpawnNode", Place.All()) { Active = false }, manager.desNode };
    }

    public void OnGameAwake() => pool = new(template, Object.Child("SpawnNode"));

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
    public void OpenDes(BaseItemPoolItem cell)
    {
        var place = (RectTransform)cell.Transform;
        desText.words = cell.DescriptionKey;
        desNode.Active = true;
        desNode.Transform.Position = place.TransformPoint(new(place.Rect.PointAt(new(0.5f, 1.1f)), 0));
    }

    public void CloseDes() => desNode.Active = false;

    /// <returns>The entries. The list is the same one each time.</returns>
    public List<ShowRewardEntry> ToShowRewardEntries(ShowRewardList list)
    {
        entries.Clear();
        entries.AddRange(list.ShowReward.Select(ShowRewardEntry.Of));
        return entries;
    }
}
