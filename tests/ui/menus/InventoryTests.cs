using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The collection, which is opened in the training and before a voyage.</summary>
public sealed class InventoryTests() : ScreenTest<MetaInventoryMenu>(MetaInventoryMenu.Build())
{
    UIClickable Token(HeroUpgradeTypeEnum kind) =>
        screen.AllBelow<InventoryToken>(inactive: true).First(token => token.definition.typeEnum == kind).Get<UIClickable>()!;

    [Fact]
    public void A_voyage_is_offered_only_what_can_come_along()
    {
        screen.OpenFor(HeroUpgrades.All.First(static one => one.typeEnum == HeroUpgradeTypeEnum.Consumable), [], static _ => { });
        foreach (var (kind, isOffered) in ((HeroUpgradeTypeEnum, bool)[])
            [(HeroUpgradeTypeEnum.Item, true), (HeroUpgradeTypeEnum.Skill, false), (HeroUpgradeTypeEnum.Consumable, true)])
        {
            Token(kind).OnClick();
            Assert.Equal((kind, isOffered), (kind, Part("Body/Info/About/Wear").Active));
        }

        screen.CloseMenu();
        screen.OpenMenu();
        Assert.True(Token(HeroUpgradeTypeEnum.Item).selected);    // what is used up isn't seen in the training
    }

    [Fact]
    public void The_training_says_whether_gear_can_come_along_on_a_voyage()
    {
        screen.OpenMenu();
        var gear = Token(HeroUpgradeTypeEnum.Item);
        gear.OnClick();
        Assert.Equal("Can come along after the right voyage.", Said());
        Profile.AddToMetaInventory(gear.Get<InventoryToken>()!.definition, 0, starting: true);
        gear.OnClick();
        Assert.Equal("Can come along from the start.", Said());
        Token(HeroUpgradeTypeEnum.Skill).OnClick();
        Assert.Null(Said());

        string? Said() => Part("Body/Info/About/Start").GetBelow<Label>()?.Value;
    }
}
