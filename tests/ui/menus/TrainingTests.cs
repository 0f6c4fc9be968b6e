using Google.Protobuf;
using Proto;
using Qel.Input;
using Qel.UISystem;
using Tests.Net;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.UI;
using Money = Varnhold.Skerrywar.Protocol.Resource;

namespace Tests.UI;

/// <summary>The training with a server that answers as the test says.</summary>
public sealed class TrainingTests : NetTest
{
    const long eira = 101;
    const int hammer = 401;

    readonly SuperUpgradeMenu menu;
    readonly ChangeJobUIMenu card;

    public TrainingTests()
    {
        SignIn();
        Until(() => Asked.Contains("activity.sevenDayInfo", StringComparison.Ordinal));    // the last that the game asks for by itself
        Until(static () => LoadingManager.Instance.Requests.Count == 0);
        UpgradeTables.Prepare();
        InputMaps.Define();
        (Screen.Width, Screen.Height) = (2160, 1080);
        scene.Add(new SceneObject("Input") { new InputHelpers(), new UIManager() });
        SceneObject training = SuperUpgradeMenu.Build(), newClass = ChangeJobUIMenu.Build();
        scene.Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), training, newClass });
        (menu, card) = (training.Get<SuperUpgradeMenu>()!, newClass.Get<ChangeJobUIMenu>()!);
        menu.OnGameAwake();
        card.OnGameAwake();
        Say(Eira(HeroClass.MILITIA, 1), coins: 5000);
        menu.OpenMenu();
        server.commands.Clear();
    }

    static Hero Eira(HeroClass job, int level) => new()
    {
        Uuid = eira, ConfigId = 1, StageType = (int)job, StageLevel = level, HpLevel = 1, AttackLevel = 1, Morale = 80,
    };

    /// <summary>Tells the game who the player's hero is now, and what he has.</summary>
    static void Say(Hero hero, int coins)
    {
        SFSManager.Instance.OnServerMessage("push.init", new Init
        {
            Uid = 77, PlayerName = "Ylva", ServerTime = ServerClock.NowMs, Hero = { hero },
            Resources = { new Money { ConfigId = 1, Count = coins } },
            Item = { new Item { Uuid = 301, ConfigId = hammer, Count = 1 } },
        }.ToByteArray());
        Frames();
    }

    UIClickable Part(string path) => menu.Object.Child("Sheet/" + path)!.Get<UIClickable>()!;

    void Press(string path)
    {
        Part(path).OnClick();
        Frames();
    }

    UIClickable Choice(int place) => menu.Object.Child("Sheet/Info/Body/Rows/Choices")!.Children[place].Get<UIClickable>()!;

    string Asked
    {
        get
        {
            lock (server.commands) return string.Join(" ", server.commands.Select(static command => command.name));
        }
    }

    [Fact]
    public void The_first_look_lights_heroes_then_places_and_comes_again_until_it_was_followed()
    {
        menu.CloseMenu();
        Say(Eira(HeroClass.PIKEMEN, 1), coins: 0);    // nothing to be learnt now, so no hand points anywhere
        var look = menu.GetBelow<UIGuideMnager>(inactive: true)!;
        menu.OpenMenu();
        Assert.True(look.isShown);
        menu.CloseMenu();
        Assert.False(look.isShown);
        menu.OpenMenu();
        menu.AllBelow<PortraitToken>()[0].button.OnClick();
        Assert.True(look.isShown);
        look.GetBelow<HoleImage>(inactive: true)!.Get<UIClickable>()!.OnClick();    // beside the places that are lit
        Assert.False(look.isShown);
        menu.CloseMenu();
        menu.OpenMenu();
        Assert.False(look.isShown);
    }

    [Fact]
    public void Lessons_that_were_let_be_are_no_news()
    {
        menu.CloseMenu();
        Assert.False(KnownLessons.HasNews(HeroUpgradeTypeEnum.Attack));
        Say(Eira(HeroClass.MILITIA, 1), coins: 0);
        menu.OpenMenu();
        menu.CloseMenu();
        Say(Eira(HeroClass.MILITIA, 1), coins: 5000);
        Assert.True(KnownLessons.HasNews(HeroUpgradeTypeEnum.Attack));
    }

    [Fact]
    public void Who_has_trained_somebody_needs_no_first_look()
    {
        menu.CloseMenu();
        Say(Eira(HeroClass.PIKEMEN, 2), coins: 0);
        menu.OpenMenu();
        Assert.False(menu.GetBelow<UIGuideMnager>(inactive: true)!.isShown);
    }

    [Fact]
    public void A_first_class_is_learnt_once_however_often_it_is_asked_for()
    {
        server.reply = (_, _) => null;
        Press("Slots/Class");
        Choice(1).OnClick();
        for (var i = 0; i < 3; i++) Press("Info/Buy");
        Until(() => server.commands.Count > 0);
        server.reply = static (_, request) => PlayServer.Success(request, new UpgradeJobResponse { Hero = Eira(HeroClass.INFANTRY, 1) });
        server.HangUp();    // the reply got lost, so the game asks again under the old number
        Until(() => card.isOpen);
        Assert.Single(server.commands.Select(static command => command.request.SeqId).Distinct());
        Assert.Equal(3, server.commands[0].request.Param.Unpack<UpgradeJobRequest>().JobId);
        card.CloseMenu();
        server.commands.Clear();
        server.reply = (_, _) => null;
        Press("Info/Buy");
        Until(() => server.commands.Count > 0);
        Assert.Equal("hero.upgradeStage", Asked);
    }

    public static TheoryData<string, string> Lessons => new()
    {
        { "Attack", "hero.upgradeAttack" }, { "Hp", "hero.upgradeHp" }, { "Skill", "hero.upgradeSkill" }, { "Class", "hero.upgradeStage" },
        { "Item", "item.useItem" },
    };

    [Theory, MemberData(nameof(Lessons))]
    public void After_a_refusal_each_lesson_can_be_asked_for_again(string place, string command)
    {
        Say(Eira(HeroClass.PIKEMEN, 1), coins: 5000);
        server.reply = static (_, request) => PlayServer.Refusal(request, 1);
        Press("Slots/" + place);
        if (place == "Item") Choice(0).OnClick();
        for (var i = 0; i < 2; i++)
        {
            Press("Info/Buy");
            Until(() => tips.Count > i);
        }
        Assert.Equal($"{command} {command}", Asked);
    }

    [Fact]
    public void A_lost_reply_makes_the_game_ask_how_far_the_heroes_are()
    {
        Say(Eira(HeroClass.PIKEMEN, 1), coins: 5000);
        var risen = Eira(HeroClass.PIKEMEN, 1);
        risen.HpLevel = 2;
        server.reply = (name, request) => name == "hero.getAllHeroInfo"
            ? PlayServer.Success(request, new GetAllHeroInfoResponse { Hero = { risen } }) : null;
        Press("Slots/Hp");
        Press("Info/Buy");
        Until(() => DataManager.Player!.FindHarbinger(eira)?.hpLevel == 2, hurry: 0.5);
    }

    [Fact]
    public void The_forge_is_heard_while_the_training_is_open()
    {
        const string forge = "Amb/Abilities";
        var before = Sounds.Book;
        Sounds.Book = new(("test.sound", $"event {forge}\n  loop 1\n  noise pink\n"));
        try
        {
            menu.CloseMenu();
            Assert.False(Sounds.IsPlaying(forge));
            menu.OpenMenu();
            menu.OpenMenu();    // as when something else leads there, too
            Assert.True(Sounds.IsPlaying(forge));
            menu.CloseMenu();
            Assert.False(Sounds.IsPlaying(forge));
        }
        finally { Sounds.Book = before; }
    }

    [Fact]
    public void A_price_that_cant_be_paid_says_how_much_is_missing()
    {
        Say(Eira(HeroClass.PIKEMEN, 1), coins: 130);
        Press("Slots/Hp");
        Press("Info/Buy");
        Assert.Equal(("Coins missing: 70", ""), (menu.Object.Child("Sheet/Info/Reason/Said/Words")!.Get<Label>()!.Value, Asked));
    }

    [Theory, InlineData(5000), InlineData(0)]
    public void Whom_a_class_beats_is_seen_at_once_whether_it_can_be_paid_or_not(int coins)
    {
        Say(Eira(HeroClass.MILITIA, 1), coins);
        Press("Slots/Class");
        var view = menu.Object.Child("Sheet/Info/Body")!.Get<ScrollView>()!;
        for (var i = 0; i < 3; i++)
        {
            Choice(i).OnClick();
            Frames(2);
            Assert.InRange(view.Content!.Size.Y, 0, ((RectTransform)view.Transform).Size.Y + 1);
        }
    }

    [Fact]
    public void However_much_gear_there_is_a_hero_can_be_given_any_of_it()
    {
        DataManager.Player!.UpdateItems(Enumerable.Range(1, 8).Where(static gear => gear != hammer / 100)
            .Select(static gear => new Item { Uuid = 400 + gear, ConfigId = 100 * gear + 1, Count = 1 }));
        DataManager.changes++;
        Press("Slots/Item");
        Frames(60);
        var card = ((RectTransform)menu.Object.Child("Sheet/Info/Body")!.Transform).GetWorldRect();
        Assert.All(Enumerable.Range(0, 8).Select(Choice), thing =>
            Assert.InRange(((RectTransform)thing.Transform).GetWorldRect().Max.X, card.X, card.Max.X));
    }

    [Fact]
    public void Whoever_has_given_gear_and_presses_on_pays_for_no_level_of_it()
    {
        Press("Slots/Item");
        Choice(0).OnClick();
        Frames();
        ReachTests.setFocus.Invoke(menu, [Part("Info/Buy").navigable]);
        var dressed = Eira(HeroClass.MILITIA, 1);
        dressed.Equip = new() { ConfigId = hammer / 100, Level = 1 };
        Say(dressed, coins: 5000);
        Assert.Same(Part("Slots/Item").navigable, menu.focus);
    }

    string Said(string path) =>
        string.Join("|", menu.Object.Child("Sheet/Info/" + path)!.AllBelow<Label>().Select(static label => label.Value));

    [Fact]
    public void What_a_handy_hero_saves_is_told_on_the_button_and_not_beyond_it()
    {
        const int kettil = 12;
        var hero = Eira(HeroClass.INFANTRY, 5);
        (hero.Uuid, hero.ConfigId, hero.Equip) = (eira + 1, kettil, new() { ConfigId = 1, Level = 1 });
        Say(hero, coins: 0);
        Press("Slots/Item");
        Frames(60);
        var badge = menu.AllBelow<CoinGraphic>().Select(static price => price.discountGraphic!).Single(static badge => badge.ActiveInScene);
        Assert.InRange(Area(badge).Max.X, 0, Area(Part("Info/Buy").Object).Max.X - 20);

        static Rect Area(SceneObject part) => ((RectTransform)part.Transform).GetWorldRect();
    }

    /// <summary>Beside the level that a hero has stands what it does. What the next one adds comes below.</summary>
    [Fact]
    public void A_card_tells_of_the_present_level_first()
    {
        var hero = Eira(HeroClass.PIKEMEN, 3);
        (hero.HpLevel, hero.Equip) = (3, new() { ConfigId = 5, Level = 1 });
        Say(hero, coins: 5000);
        Press("Slots/Item");
        Assert.Equal(("Room for one more in the squad.", "Room for three more."), (Said("Body/Rows/Story"), Said("Body/Rows/Next")));
        Press("Slots/Hp");
        Assert.Equal("Health|+21%|+34%", Said("Body/Rows/Changes"));    // 21.5 and 34.5 of a hundred
        Assert.Equal("Level 3|4", Said("Beside title/Level"));
        Press("Slots/Class");
        Assert.Equal(("Class", "They stay in step, mostly."), (Said("Beside title/Type"), Said("Body/Rows/Story")));
        Assert.Equal("Better weapons add as much again.", Said("Reason"));
        Say(Eira(HeroClass.PIKEMEN, 9), coins: 5000);    // nothing is left to learn, so it tells of the class as a whole
        Assert.StartsWith("Nobody gets past a row of spears", Said("Body/Rows/Story"));
    }

    /// <summary>The second level of the pots bursts harder. There are as many as before.</summary>
    [Fact]
    public void An_arrow_leads_only_to_a_number_that_changes()
    {
        HeroUpgrades.Find(HeroUpgradeTypeEnum.Item, 2)!.AbilityPrefab = Gear.firePot.Object;
        foreach (var (level, told) in ((int, string)[])[(1, "Uses per island|2"), (2, "Uses per island|2|3")])
        {
            var hero = Eira(HeroClass.PIKEMEN, 1);
            hero.Equip = new() { ConfigId = 2, Level = level };
            Say(hero, coins: 5000);
            Press("Slots/Item");
            Assert.Equal(told, Said("Body/Rows/Changes"));
        }
    }

    [Fact]
    public void Only_what_heroes_of_the_line_up_need_is_marked()
    {
        foreach (var (lineup, isMarked) in ((long, bool)[])[(eira, true), (eira + 1, false)])
        {
            StoredPreferences.SetString(PlayerPrefKey.BattleHero, 0, $"{lineup}");
            foreach (var place in (string[])["Class", "Item"])
            {
                Press("Slots/" + place);
                Assert.Equal((place, isMarked), (place, Choice(0).Object.Child("News")!.Active));
            }
        }
    }

    [Fact]
    public void Things_beside_the_hero_say_what_they_are_for_and_are_used_only_where_they_help()
    {
        const int soup = 5, ribbon = 11;
        DataManager.Player!.UpdateItems(
            [new Item { Uuid = 305, ConfigId = soup, Count = 1 }, new Item { Uuid = 311, ConfigId = ribbon, Count = 2500 }]);
        DataManager.changes++;
        Frames();
        var things = menu.AllBelow<ThingsList>().Single().AllBelow<UpgradeToken>();
        Assert.Equal(["1", "1", "999", "999", "502"], things.Select(static thing => thing.Get<MaskedSprite>()!.level.Value));
        things[0].Get<UIClickable>()!.OnClick();
        Assert.Equal(("Fish soup", false), (Said("Title"), Part("Info/Buy").disabled));
        var merry = Eira(HeroClass.MILITIA, 1);
        merry.Morale = 100;
        DataManager.Player.UpdateHarbinger(merry);
        DataManager.changes++;
        Frames();
        Assert.True(Part("Info/Buy").disabled);
        things[1].Get<UIClickable>()!.OnClick();    // the hammer
        Assert.Equal("Eira keeps it for good.", Said("Reason"));
        things[2].Get<UIClickable>()!.OnClick();
        Assert.Equal("Eira’s ribbon", Said("Title"));
        things[0].Get<UIClickable>()!.OnClick();
        DataManager.Player.UpdateItem(new() { Uuid = 305, ConfigId = soup, Count = 0 });
        DataManager.changes++;
        Frames();
        Assert.True(Part("Info/Buy").disabled);    // who presses once more than there is soup pays for no lesson
    }

    [Fact]
    public void Raiders_whom_only_a_newer_game_knows_are_counted_too()
    {
        const int known = 1, unknown = 99;
        DataManager.Player!.AddKills(eira, unknown, 7);
        DataManager.Player.AddKills(eira, known, 12);
        Press("Hero/Morale");
        var raiders = menu.Object.Child("Sheet/Info/Body/Rows/Raiders/Faces")!.Children;
        Assert.Equal(["7", "12"], raiders.Select(static cell => cell.Child("Count")!.Get<Label>()!.Value));
        raiders[0].Get<UIClickable>()!.OnClick();    // there is nothing to say about them
    }

    [Fact]
    public void Raiders_on_the_card_can_be_pressed_by_the_pointer_too()
    {
        DataManager.Player!.AddKills(eira, 1, 12);
        Press("Hero/Morale");
        Frames(60);    // the card slides in
        menu.Object.Child("Sheet/Info/Body")!.Get<ScrollView>()!.NormalisedPosition = Vector2.Zero;
        Frames();
        var raiders = menu.Object.Child("Sheet/Info/Body/Rows/Raiders/Faces")!.Children[0];
        var place = (RectTransform)raiders.Transform;
        var hit = Canvases.OverScreen.Order.HitTest(place.TransformPoint(new(place.Rect.Centre, 0)).XY());
        Assert.Same(raiders, hit?.Object.GetAbove<UIClickable>()?.Object);
    }

    [Fact]
    public void A_fresh_start_says_which_class_comes()
    {
        const int freshStart = 4;
        Say(Eira(HeroClass.PIKEMEN, 1), coins: 0);
        var player = DataManager.Player!;
        player.UpdateItems([new Item { Uuid = 304, ConfigId = freshStart, Count = 1 }]);
        var lesson = Varnhold.Skerrywar.UI.Lessons.Of(player, player.GetHarbingersSorted()[0], HeroUpgradeTypeEnum.Consumable, freshStart);
        Assert.StartsWith("The new class: Bows.", lesson.doubt.ToString());
    }

    [Fact]
    public void The_first_training_is_pointed_out_step_by_step()
    {
        Press("Slots/Hp");
        Assert.Equal(Part("Slots/Class").Object, menu.guide.target);
        Press("Slots/Class");
        Assert.Equal(Choice(0).Object, menu.guide.target);
        Choice(0).OnClick();
        Assert.Equal(Part("Info/Buy").Object, menu.guide.target);
        Say(Eira(HeroClass.ARCHERY, 1), coins: 10);
        Assert.Null(menu.guide.target);
    }

    [Fact]
    public void The_way_down_from_a_first_class_leads_to_its_button()
    {
        menu.Object.Parent!.Add(BaseItemManager.Build());
        Press("Slots/Class");
        Choice(0).OnClick();
        Frames(2);
        for (var i = 0; i < 5 && menu.focus != Choice(0).navigable; i++) menu.Navigate(Vector2.UnitX);
        for (var i = 0; i < 2; i++) menu.Navigate(-Vector2.UnitY);    // past the raiders whom it beats
        Assert.Equal("Buy", (menu.focus as Component)?.Name);
    }
}
