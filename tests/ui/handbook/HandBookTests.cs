using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class HandBookTests() : ScreenTest<HandBookUI>(HandBookUI.Build())
{
    const int halla = 7;

    HandBookCell Cell(string grid, int number) => Part($"Body/Sheet/List/Rows/{grid}").Children[number - 1].Get<HandBookCell>()!;

    UIClickable Call => Part("Body/Chosen/Stand/Card/Hero/To call/Call").Get<UIClickable>()!;

    static PushCostList Ribbons(int count) => new()
    {
        CostList = new() { Cost = { new Cost { Type = ERewardType.ItemType, Id = HeroInfo.Instance.Find(halla)!.ChipId, Count = count } } },
    };

    [Fact]
    public void A_hero_can_be_called_once_there_are_enough_ribbons()
    {
        Assert.False(HandBookManager.CanAnyHeroCombine());
        screen.Select(halla, HandBookPage.Hero);
        Player.UpdateItem(new() { Uuid = 300, ConfigId = HeroInfo.Instance.Find(halla)!.ChipId, Count = 19 });
        Hear("push.costList", Ribbons(19));
        Assert.Equal((true, false), (Call.disabled, Cell("Heroes", halla).m_CombineNode.Active));
        Player.UpdateItem(new() { Uuid = 300, ConfigId = HeroInfo.Instance.Find(halla)!.ChipId, Count = 20 });
        Hear("push.costList", Ribbons(20));
        Assert.Equal((false, true), (Call.disabled, Cell("Heroes", halla).m_CombineNode.Active));
        Assert.True(HandBookManager.CanAnyHeroCombine());

        Player.AddHarbinger(Hero(103, halla, HeroClass.PIKEMEN, level: 1));
        Hear("push.costList", Ribbons(20));
        Assert.Equal((false, false), (Call.Object.ActiveInScene, Cell("Heroes", halla).m_CombineNode.Active));
        var ribbons = Part("Body/Chosen/Stand/Card/Hero/Own ribbons");    // lessons take some of them, too
        Assert.Equal((true, "20"), (ribbons.ActiveInScene, ribbons.GetBelow<Label>()!.Value));
        Assert.False(HandBookManager.CanAnyHeroCombine());
    }

    [Fact]
    public void The_page_that_was_pressed_is_lit_also_when_the_handbook_opens_again()
    {
        Assert.Equal((true, false), Lit());
        Part("Pages/Gear").Get<UIClickable>()!.OnClick();
        Assert.Equal((false, true), Lit());
        screen.CloseMenu();
        Frames(40);
        screen.OpenMenu();
        Assert.Equal((false, true), Lit());

        (bool heroes, bool gear) Lit() =>
            (Part("Pages/Heroes").Get<UIClickable>()!.selected, Part("Pages/Gear").Get<UIClickable>()!.selected);
    }

    [Fact]
    public void Pages_of_gear_turn_by_hand_and_stop_at_their_ends()
    {
        screen.Select(1, HandBookPage.Equip);
        Frames(30);
        var pages = screen.GetBelow<MyScrollView>(inactive: true)!;
        Assert.Equal((false, true), (pages.m_leftImage.Active, pages.m_rightImage.Active));
        foreach (var expected in (float[])[0.5f, 1, 1])
        {
            pages.Turn(1);
            Assert.Equal(expected, pages.target);
        }
        Frames(60);
        Assert.Equal((1, true, false), (MathF.Round(pages.scrollView.HorizontalPosition, 2), pages.m_leftImage.Active,
            pages.m_rightImage.Active));

        foreach (var (from, to, settled) in ((float, float, float)[])[(0.5f, 0.6f, 1), (1, 0.6f, 0.5f), (0.5f, 0.4f, 0), (0, -0.1f, 0)])
        {
            pages.SetPosition(from);
            pages.OnDragStart(default!);
            pages.SetPosition(to);
            pages.OnDragEnd(default!);
            Assert.Equal(settled, pages.target);
        }
    }

    [Fact]
    public void Keys_that_turn_the_pages_of_gear_stay_with_them()
    {
        screen.Select(1, HandBookPage.Equip);
        Frames(30);
        for (var i = 0; i < 12 && Focus != "Next"; i++) Press(Key.Right);
        Press(Key.Enter);
        Assert.Equal("Next", Focus);
        Press(Key.Enter);
        Assert.Equal("Before", Focus);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal("Next", Focus);

        static void Press(Key key)
        {
            InputQueue.Press(key);
            Frames(2);
            InputQueue.Release(key);
            Frames(20);
        }
    }

    string? Focus => screen.focus?.transform.Object.Name;
}
