using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The trail's gifts: all that it brings on its whole way, and how far the next stop is.</summary>
public sealed class WarTokenUIMenu : PlayerScreen
{
    const float width = 1500, height = 740, lower = 460, cell = 130;

    readonly Label m_ExpText = Lettering.Story(default), m_HighRewardTips = Lettering.Story(default);
    readonly List<BaseItemPoolItem> cells = [];
    SceneObject normal = null!, senior = null!;
    RectTransform card = null!;

    public static SceneObject Build()
    {
        var menu = new WarTokenUIMenu { TopResource = true };
        menu.normal = Strip(230);
        menu.senior = new("With the pass", Place.AcrossTop(0, 424, 300))
        {
            new SceneObject("Tips", Place.AcrossTop(Panels.largeInset, 0, 56)) { menu.m_HighRewardTips }, Strip(80),
        };
        var screen = Screens.Dialog("All gifts", menu, new(width, height),
            new("Title", Place.AcrossTop(Panels.largeInset, 44, 80)) { Lettering.Name("UI/WarToken/WarToken", Lettering.islandName) },
            new("Next", Place.AcrossTop(Panels.largeInset, 140, 60)) { menu.m_ExpText }, menu.normal, menu.senior);
        menu.card = (RectTransform)screen.Child("Card")!.Transform;
        menu.m_ExpText.Alignment = menu.m_HighRewardTips.Alignment = TextAlignment.MiddleCentre;
        return screen;

        static SceneObject Strip(float top) =>
            new("Gifts", Place.AcrossTop(Panels.largeInset, top, cell)) { new RowLayout { Spacing = 44, Alignment = new(0.5f) } };
    }

    public override void OpenMenu()
    {
        if (!isOpen && DataManager.Player is { } player)
        {
            var levels = player.GetWarTokenLevels();
            Fill(normal, levels.Where(static level => level.NormalShow).SelectMany(static level => level.NormalReward));
            Fill(senior.Child("Gifts")!, levels.Where(static level => level.HighShow).SelectMany(static level => level.HighReward));
        }
        base.OpenMenu();
    }

    protected override void Show(PlayerData player)
    {
        // a long battle can lead past a stop, which then comes with the next one
        var ahead = player.FindWarTokenLevel(player.warTokenLevel + 1);
        m_ExpText.words = ahead is null ? "TRAIL/END" : new Words("TRAIL/NEXT")
            .With("Count", Math.Max(1, ahead.NeedExp + 1 - player.warTokenExp).ToString(CultureInfo.InvariantCulture));
        m_HighRewardTips.words = PlayerData.HasSeniorPass ? "UI/WarToken/HighRewardTips2" : "UI/WarToken/HighRewardTips1";
        senior.Active = WarTokenUI.HasPass;
        card.SizeDelta = new(width, senior.Active ? height : lower);
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        base.CloseMenu();
        BaseItemManager.DestroyCells(cells);
    }

    void Fill(SceneObject strip, IEnumerable<int> parcels)
    {
        foreach (var (thing, count) in Featured(parcels.Select(static parcel => ProduceInfo.Instance.Find(parcel)!)))
        {
            var item = BaseItemManager.Instance.TakeCell();
            cells.Add(item);
            strip.Add(item.Object);
            item.Setup(thing, times: 1, clickable: true);
            item.AddCount(count - BaseItemPoolItem.CountOf(thing));
            ((RectTransform)item.Transform).SizeDelta = new(cell);
        }
    }

    /// <summary>What is in some parcels, each thing once: gear first, then heroes, then currencies and other things.</summary>
    internal static IEnumerable<(InfoRecord thing, long count)> Featured(IEnumerable<ProduceInfoItem> parcels) => parcels
        .SelectMany(RewardManager.BuildProduceInfos).Select(static entry => entry.Inner).OfType<InfoRecord>()
        .GroupBy(static thing => (thing.Kind, thing.Id))
        .Select(static same => (thing: same.First(), count: same.Sum(BaseItemPoolItem.CountOf)))
        .OrderBy(static won => won.thing switch
        {
            ItemData item when BaseItemPoolItem.EquipIdOfItem(item.Id) > 0 => (0, 0),
            HarbingerData hero => (1, hero.Id),
            ResourceData resource => (2, -resource.Id),
            var other => (3, -other.Id),
        });
}
