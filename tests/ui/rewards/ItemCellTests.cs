using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>What cells say of the things that they show.</summary>
public sealed class ItemCellTests : MenuTest
{
    const int gold = (int)ResourceId.Gold, gems = (int)ResourceId.Diamond, ribbon = 11, pots = 302, potsAsGear = 3;

    readonly BaseItemPoolItem cell;

    public ItemCellTests()
    {
        TablesConfig.LoadAll(Content.Folder);
        canvas.Add(new SceneObject("Menus", new RectTransform().Fill()) { new GameSetup(), BaseItemManager.Build() });
        cell = BaseItemManager.Instance.TakeCell();
        cell.Object.SetParent(canvas, keepWorldPose: false);
        cell.Object.SiblingIndex = 0;    // the explanation has to lie above the cell
        Frames();
    }

    void Show(InfoRecord record, bool clickable = false) => cell.Setup(record, times: 1, clickable);

    string Seen => cell.m_ItemNode.Active ? cell.m_CountLB.Value
        : cell.m_EquipNode.Active ? cell.m_EquipName.words.text : cell.m_HeroName.words.text;

    /// <summary>An entry of a parcel.</summary>
    static RewardInfoRecord Entry(ERewardType kind, int id, int count) =>
        new(new() { id = "1", Product = [new() { list = [(int)kind, id, count, 10_000] }] }, 0);

    [Theory]
    [InlineData(gold, 12.5, "12")]
    [InlineData(gold, 999, "999")]
    [InlineData(gold, 1999, "1.9k")]
    [InlineData(gold, 2_500_000_000, "2500m")]
    [InlineData(gems, 12.5, "12.5")]
    [InlineData(gems, 1500, "1500")]
    public void Only_gems_are_told_exactly(int currency, double amount, string expected)
    {
        Show(new ResourceData(currency, 0) { count = amount });
        Assert.Equal(expected, Seen);
    }

    [Fact]
    public void Things_are_counted_gear_and_heroes_are_named()
    {
        Show(ItemData.Create(ribbon, 12_345));
        Assert.Equal("12345", Seen);
        Show(Entry(ERewardType.ItemType, ribbon, 12_345));
        Assert.Equal("12.3k", Seen);
        cell.AddCount(1000);
        Assert.Equal("13.3k", Seen);
        Show(ItemData.Create(pots, 1));
        Assert.Equal(ItemInfo.Instance.Find(pots)!.Name, Seen);
        Show(HarbingerData.CreateDisplay(2));
        Assert.Equal(HeroInfo.Instance.Find(2)!.Name, Seen);
    }

    [Fact]
    public void A_press_explains_what_it_is()
    {
        var explained = new List<(InfoRecord.InfoKind, int)>();
        BaseItemPoolItem.explained += Listen;
        try
        {
            Show(Entry(ERewardType.ItemType, pots, 1));
            Click(cell.Object);
            Assert.Empty(explained);
            Show(Entry(ERewardType.ItemType, pots, 1), clickable: true);
            Click(cell.Object);
            Assert.Equal([(InfoRecord.InfoKind.Equip, potsAsGear)], explained);
        }
        finally { BaseItemPoolItem.explained -= Listen; }

        var bubble = BaseItemManager.Instance.Object.Child("DesNode")!;
        Show(new ResourceData(gold, 5));
        Click(cell.Object);
        Assert.True(bubble.Active);
        Click(cell.Object);    // the next press anywhere closes the explanation
        Assert.False(bubble.Active);

        void Listen(InfoRecord.InfoKind kind, int id) => explained.Add((kind, id));
    }

    [Fact]
    public void A_plain_cell_shows_what_a_list_of_prizes_names()
    {
        var plain = BaseItemCell.Make(60, hasGround: false, isPressed: false);
        canvas.Add(plain.Object);
        var prizes = BaseItemManager.Instance.ToShowRewardEntries(new()
        {
            ShowReward = { new ShowReward { Type = ERewardType.ResourceType, Id = gold, Count = 1250 },
                new ShowReward { Type = ERewardType.HeroType, Id = 2, Count = 1 } },
        });
        plain.Fill(prizes[0]);
        Assert.Equal(("1,250", new ResourceData(gold, 0).icon), (plain.m_CountLB.Value, prizes[0].IconName));
        Assert.Equal(new(0, HarbingerData.CreateDisplay(2).sprite), prizes[1]);

        Show(new ResourceData(gold, 5));
        Assert.False(cell.m_ProbabilityText.Object.Active);
        cell.SetProbabilityText("12.5%");
        Assert.Equal((true, "12.5%"), (cell.m_ProbabilityText.Object.Active, cell.m_ProbabilityText.Value));
    }
}
