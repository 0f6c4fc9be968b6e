using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A ring of upgrades from which one is chosen.</summary>
public sealed class CarouselTests : MenuTest
{
    readonly HeroUpgradeDefinition pot = New("pot"), horn = New("horn"), door = New("door");
    readonly UpgradeCarousel ring = new();
    readonly List<int> places = [];

    public CarouselTests()
    {
        ring.label = Lettering.Name(default, 30);
        SceneObject previous = Controls.Disc("Previous", RectTransform.At(default, new(90), new(0, 0)), "arrow", ring.Previous),
            next = Controls.Disc("Next", RectTransform.At(default, new(90), new(400, 0)), "arrow", ring.Next);
        (ring.prevArrow, ring.nextArrow) = (previous.Get<UIClickable>()!, next.Get<UIClickable>()!);
        canvas.Add(new SceneObject("Choice", new RectTransform().Fill())
        {
            new SceneObject("Ring", new RectTransform { SizeDelta = new(200) })
            {
                ring, new UIPointerReceiver(), new UINavigable(), new UIClickable(), UpgradeCarouselItemIcon.Build(200),
                new SceneObject("Title", new RectTransform()) { ring.label },
            },
            previous, next,
        });
        ring.Setup("UPGRADES/TYPES/ITEM/NAME");
        ring.SetDefinitions([pot, horn, door], reset: true);
        ring.IndexChanged += places.Add;
    }

    static HeroUpgradeDefinition New(string name) => new() { Name = name, upgradeType = new(), infoSprite = Pictures.Named(name) };

    [Fact]
    public void It_has_no_end_and_passes_over_what_is_closed()
    {
        ring.SetUnavailable(horn);
        ring.Next();
        ring.Next();
        Assert.Equal(door, ring.CurrentDefinition);
        ring.Next();
        Assert.Equal((null, 4), (ring.CurrentDefinition, ring.selectedIndex));
        Assert.Equal([1, 3, 4], places);
        ring.SetUnavailable(pot, horn, door);
        Assert.True(ring.nextArrow.disabled && ring.prevArrow.disabled);
    }

    [Fact]
    public void What_is_closed_can_be_opened_when_it_is_chosen()
    {
        ring.Select(pot, snap: true);
        ring.SetUnavailable(door);
        Assert.False(ring.Select(door, snap: true));
        Assert.Null(ring.CurrentDefinition);

        ring.Select(pot, snap: true);
        ring.resolveUnavailable = (before, _) =>
        {
            ring.SetUnavailable(before);    // the two change places
            return true;
        };
        Assert.True(ring.Select(door, snap: true));
        Assert.Equal((door, true), (ring.CurrentDefinition, ring.IsUnavailable(pot)));
    }

    /// <summary>In a ring of two, both names are seen all the time, each at ever another place.</summary>
    [Fact]
    public void Names_move_along_also_where_there_is_little_to_choose()
    {
        ring.SetDefinitions([pot], reset: true);
        var names = new UpgradeCarouselSlave { driver = ring };
        canvas.Add(new SceneObject("Names", new RectTransform { SizeDelta = new(200) }) { names, UpgradeCarouselItemIcon.Build(200) });
        for (var step = 0; step < 6; step++)
        {
            ring.Next();
            Frames(6);    // too few for the ring to come to rest
        }
        Assert.Equal(Places(ring), Places(names));

        static IEnumerable<int> Places(Component shown) => shown.AllBelow<UpgradeCarouselItem>().Select(static item => item.Index).Order();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Keys_and_names_go_the_way_of_the_arrow_on_their_side(bool isMirrored)
    {
        var names = new SceneObject("Names", new RectTransform { SizeDelta = new(200) })
        {
            new UpgradeCarouselSlave { driver = ring }, UpgradeCarouselItemName.Build(new(200), "VOYAGE/START/EMPTY"),
        };
        canvas.Child("Choice")!.Add(names);
        if (isMirrored) Mirror.TurnOver(canvas.Child("Choice")!);
        Frames();
        ring.Get<UITweakHandler>()!.OnDirection(Vector2.UnitX);
        Assert.Equal(isMirrored ? -1 : 1, ring.selectedIndex);
        Frames(4);
        var (before, now) = (Item(0), Item(ring.selectedIndex));
        Assert.True(MiddleOf(now).X > MiddleOf(before).X + 20);    // it comes from the side of the key

        SceneObject Item(int index) => names.AllBelow<UpgradeCarouselItem>().First(item => item.Index == index).Object;
    }

    [Fact]
    public void Chance_chooses_something_that_is_open()
    {
        ring.SetUnavailable(pot, door);
        ring.SelectRandom(snap: true);
        Assert.Equal(horn, ring.CurrentDefinition);
    }
}
