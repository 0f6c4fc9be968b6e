using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Heroes by strength, and what more hit points cost the chosen one.</summary>
public sealed class SmithMenu : PlayerScreen
{
    Rows<ListRow> heroes = null!;
    Offer training = null!;
    public long chosen;

    public static SceneObject Build()
    {
        var menu = new SmithMenu();
        var list = Panels.ScrollList(Place.At(0, 0, 900, 848));
        menu.heroes = new(list.Child("Rows")!, ListRow.Maker(112));
        return Screens.Full("Smith", menu, "TITLE/START", list,
            Offer.Build(Place.At(1000, 0, 400, 190), "TITLE/START", static () => { }, out menu.training));
    }

    protected override void Show(PlayerData player)
    {
        var all = player.GetHarbingersSorted();
        var hero = all.Find(hero => hero.Uuid == chosen) ?? all[0];
        training.Show(player, Prices.OfAttribute(hero.Id, hero.hpLevel));
        heroes.Show(all, static one => one.Uuid, (row, one) =>
        {
            row.words.words = one.name;
            row.button.selected = one == hero;
            row.press = () =>
            {
                chosen = one.Uuid;
                Refresh();
            };
        });
    }
}

public sealed class PlayerScreenTests() : ScreenTest<SmithMenu>(SmithMenu.Build())
{
    const long eiraUuid = 101, torvaldUuid = 102;

    ListRow Row(int place) => Part("Body/List/Rows").Children.Where(static row => row.Active).ElementAt(place).Get<ListRow>()!;

    static PushCostList Coins(long left) => new()
    {
        CostList = new() { Cost = { new Cost { Type = ERewardType.ResourceType, Id = (int)ResourceId.Gold, Count = left } } },
    };

    [Fact]
    public void What_the_player_can_pay_follows_his_purse()
    {
        var buy = Part("Body/Offer/Buy").Get<UIClickable>()!;
        Hear("push.costList", Coins(left: 0));
        Assert.True(buy.disabled);
        Hear("push.costList", Coins(left: 900));
        Assert.False(buy.disabled);
    }

    [Fact]
    public void Focus_stays_with_a_hero_who_changes_his_place()
    {
        var row = Row(1);
        Row(1).press!();
        Assert.Equal(eiraUuid, screen.chosen);
        InputQueue.Press(Key.Down);
        Frames();
        InputQueue.Release(Key.Down);
        while (screen.focus is Component control && control.Object != row.Object) screen.Navigate(-Vector2.UnitY);
        Hear("push.init", new Init
        {
            Uid = 77, PlayerName = "Ylva",
            Hero = { Hero(eiraUuid, eira, HeroClass.PIKEMEN, level: 9), Hero(torvaldUuid, torvald, HeroClass.INFANTRY, level: 4) },
        });
        Assert.Same(row, Row(0));
        Assert.Same(row.Object, (screen.focus as Component)?.Object);
        Assert.True(row.button.selected && row.Object.Child("Frame/Focus") is { Active: true });
    }
}
