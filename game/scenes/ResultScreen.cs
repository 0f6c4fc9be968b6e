using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>The looks of the end of a battle: a card before slow rays, and pages that lie on it for a moment.</summary>
static class ResultScreen
{
    const float width = 1200, height = 700;

    /// <summary>How far the card lies below the middle of the screen: the stars need room above it.</summary>
    const float down = 21;

    /// <summary>The lower half of the card, measured from its middle: heroes on the left, raiders and then rewards on the right.</summary>
    const float rowHeight = -107, leftRow = -286, rightRow = 278, rowWidth = 510;

    /// <summary>How much wider the left half of a lost battle's card is: names stand there, and some are long.</summary>
    const float roomForNames = 76;

    const float face = 136, gap = 28;

    /// <summary>Lets the card grow into its place. This layer of its own is seen wherever the card's clip begins.</summary>
    static AnimatorLayer Entrance => new()
    {
        new AnimatorState("Grow", new Clip(0.3f)
            .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.22f, 1.01f), (0.3f, 1)))
            .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.22f, 1.01f), (0.3f, 1)))
            .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.18f, 1), (0.3f, 1)))),
    };

    static readonly AnimatorPlan victory = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Tell", new Clip(1.3f)
                .Call(0.25f, nameof(EndLevelCard.PlayCointSound))
                .Call(0.65f, nameof(EndLevelCard.VictorySplash))
                .Call(0.66f, nameof(EndLevelCard.StartHeroLineupStats))
                .Call(0.8f, nameof(EndLevelCard.EnemyLineupStart))
                .Call(0.9f, nameof(EndLevelCard.StartKillStats))
                .Call(1, nameof(EndLevelCard.DisappearStart))
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.65f, 0), (0.8f, 1), (1, 1), (1.3f, 0)), "Raiders")),
        },
        Entrance,
        // The card shakes when a star has fallen onto it.
        new AnimatorLayer
        {
            new AnimatorState("Still"),
            new AnimatorState(VictoryCardUI.shake, new Clip(0.4f).Move((Transform t) => t.LocalPosition.Y,
                Curve.Soft((0, -down), (0.18f, -down), (0.22f, -down - 4), (0.28f, -down + 3), (0.34f, -down - 1), (0.4f, -down)))
                .Call(0.18f, nameof(VictoryCardUI.HearStar))),
        },
    };

    static readonly AnimatorPlan defeat = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Tell", new Clip(1)
                .Call(0.4f, nameof(EndLevelCard.StartHeroLineupStats))
                .Call(0.6f, nameof(EndLevelCard.EnemyLineupStart))
                .Call(0.7f, nameof(EndLevelCard.StartKillStats))),
        },
        Entrance,
    };

    /// <summary>A star falls into its place, where an empty one lies until then.</summary>
    static readonly AnimatorPlan star = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Open"),
            new AnimatorState(VictoryCardUI.success, new Clip(0.3f)
                .Switch((Transform t) => t.Object.Active, [(0, false)], "Open")
                .Switch((Transform t) => t.Object.Active, [(0, true)], "Won")
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 1.6f), (0.18f, 1), (0.3f, 1)), "Won")
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 1.6f), (0.18f, 1), (0.3f, 1)), "Won")),
        },
    };

    /// <summary>A page grows into its place as the card does, and goes quickly. Things that were lost sink.</summary>
    static readonly AnimatorPlan page = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Come", new Clip(0.25f)
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.25f, 1)))
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.25f, 1)))
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.2f, 1)))),
            new AnimatorState("Disappear", new Clip(0.25f).Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 1), (0.25f, 0)))),
            new AnimatorState("Lost", new Clip(2.4f)
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.2f, 1), (2.1f, 1), (2.4f, 0)))
                .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (1, 0), (2.4f, -5)))),
        },
    };

    static readonly AnimatorPlan lineup = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Show", new Clip(0.6f)
                .Call(0.3f, nameof(EndLevelHeroLineup.DoLineup))
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.2f, 1), (0.4f, 1), (0.6f, 0)))),
        },
    };

    public static SceneObject Build(State endOfLevel)
    {
        var menu = new EndOfLevelUIRoot
        {
            _wantsBackButton = false, _androidBackButton = false, _parentCloseAllowed = false, gray = new() { BlocksPointer = false },
        };
        menu.softView = new("View", Place.All()) { new RawImage { Enabled = false }, new SoftView() };
        menu.softView.Active = false;
        var rays = Rays.Build();
        menu.rays = rays.Get<UiFlairGraphic>()!;
        var screen = new SceneObject("End of level", Place.All())
        {
            menu, new UIMenuAutoAdder(), new StateDependent { rules = [new() { states = [endOfLevel] }] },
            new ShaderConstantsOverride { modifiers = [new() { shaderId = "_Saturation", multiply = 0.15f, sortOrder = 1 }] },
            new SceneObject("Behind", Place.All(-400))
            {
                menu.gray, menu.softView, new SceneObject("Dim", Place.All()) { new RawImage { Colour = Palette.dim } }, rays,
            },
            Victory(menu), Defeat(menu),
            FoundCard(menu), ItemPage(menu), CheckpointPage(menu), RecruitPage(menu), FallenPage(menu),
            menu.victoryRewards.stars,
        };
        screen.Active = false;
        return screen;
    }

    /// <summary>A rectangle measured from the middle of the one that it hangs in, upwards.</summary>
    static RectTransform At(float x, float y, float width, float height) => new()
    {
        AnchoredPosition = new(x, y), SizeDelta = new(width, height),
    };

    /// <param name="shift">How far to the right of its usual place the line between the halves stands.</param>
    static SceneObject Card(string name, EndLevelCard card, AnimatorPlan plan, float shift, params ReadOnlySpan<SceneObject> parts)
    {
        var made = new SceneObject(name, At(0, -down, width, height))
        {
            card, new Animator(plan) { InRealTime = true }, new CanvasGroup(), Panels.Sheet(Panels.cardRadius),
            Panels.Divider(At(0, -13, width - 2 * Panels.largeInset, 2.5f)),
            Panels.Divider(At(-10 + shift, -126, 2.5f, 200)),
            EnemyLineup.Build(At(rightRow + shift / 2, rowHeight, rowWidth - shift, face), face, gap),
        };
        foreach (var part in parts) made.Add(part);
        return made;
    }

    static SceneObject Title(Label words, float y = 146) => new("Title", At(0, y, 1080, 130)) { words };

    static Label TitleWords(string term) => Lettering.Name(term, 104);

    /// <summary>The conditions for stars, side by side.</summary>
    static SceneObject Conditions(out StarInfoPoolItem example, float y = 44)
    {
        const float height = 56;
        var line = StarInfoPoolItem.Build(height);
        example = line.Get<StarInfoPoolItem>()!;
        return new("Conditions", At(0, y, 1090, height)) { new RowLayout { Spacing = 72, Alignment = new(0.5f) }, line };
    }

    static SceneObject Victory(EndOfLevelUIRoot menu)
    {
        var title = TitleWords("RESULT/HOLDS");
        var coins = CoinGraphic.Build(At(460, 270, 180, 66), 0);
        var card = new EndLevelCard { titles = [title], coin = coins.Get<CoinGraphic>()! };
        card.coin.text.Object.Add(new CoinUpAnimation());
        var rewards = new VictoryCardUI { starObjects = Stars() };
        // Pages lie over the card, but below its stars.
        rewards.stars = new("Stars", At(0, -down, width, height))
        {
            new Animator(new AnimatorPlan { Entrance }) { InRealTime = true }, new CanvasGroup { BlocksPointer = false },
            rewards.starObjects[0], rewards.starObjects[2], rewards.starObjects[1],
        };
        rewards.stars.Active = false;
        rewards.starCheckPanel = new("StarCheckUI", Place.All()) { Conditions(out rewards.starInfoPoolItem) };
        rewards.rewardPanel = RewardPanel(rewards);
        (menu.victoryCard, menu.victoryRewards) = (card, rewards);
        var made = Card("Victory", card, victory, 0, Title(title),
            EndLevelHeroLineup.Build(At(leftRow, rowHeight, rowWidth, face), face, gap), coins, rewards.starCheckPanel,
                rewards.rewardPanel);
        made.Add(rewards);
        return made;
    }

    /// <summary>The stars on the upper edge of the card, from left to right.</summary>
    static List<SceneObject> Stars() => [Star("OneStar", -230, 341, 222), Star("TwoStar", 0, 366, 292), Star("ThreeStar", 230, 341, 222)];

    static SceneObject Star(string name, float x, float y, float size) => new(name, At(x, y, size, size))
    {
        new Animator(star) { InRealTime = true },
        new SceneObject("Shadow", Place.All(size * 0.2f))
        {
            new RoundedBox
            {
                Radius = RoundedBox.Round, Colour = Colour.Clear, Shadow = Relief.control.shadow with { Drop = size * 0.12f },
                CatchesPointer = false,
            },
        },
        Look("Open", "star-large-lost", isOn: true), Look("Won", "star-large", isOn: false),
    };

    static SceneObject Look(string name, string picture, bool isOn)
    {
        var look = Marks.Icon(Place.All(), picture);
        (look.Name, look.Active) = (name, isOn);
        return look;
    }

    static SceneObject RewardPanel(VictoryCardUI card)
    {
        // Cells have a size of their own; here each takes as much room as a face with its name, and reaches a little beyond it.
        const float scale = VictoryCardUI.smallScale, fewGap = 100, manyGap = 70, smaller = 0.42f;
        card.smallRewardContent = new("Content",
            new RectTransform { LocalScale = new(scale), SizeDelta = new((rowWidth - 30) / scale, 225) })
        {
            new RowLayout { Spacing = fewGap, Alignment = new(0.5f) },
        };
        card.largeRewardContent = new("Content", new RectTransform { LocalScale = new(smaller), SizeDelta = new(rowWidth / smaller, 560) })
        {
            new GridLayout { CellSize = new(180), Spacing = new(manyGap, 110), Columns = 5, Alignment = new(0.5f) },
        };
        card.smallRewardScroll = new("ScrollView1", At(rightRow, rowHeight - 4, rowWidth, 140))
        {
            new SceneObject("Viewport", Place.All()) { card.smallRewardContent },
        };
        card.largeRewardScroll = new("ScrollView2", At(rightRow, rowHeight - 20, rowWidth, 230))
        {
            new SceneObject("Viewport", Place.All()) { card.largeRewardContent },
        };
        var take = Controls.Button("Take", At(0, -356, 460, 128), "UI/COMMON/CONTINUE", card.OnNormalRewardClick,
            leads: true, size: Lettering.mainButton);
        var twice = Controls.Button("ADButton", At(430, -350, 340, 104), "RESULT/DOUBLE", card.OnDoubleRewardClick, size: 46);
        card.adIcon = Marks.Mark(RectTransform.At(new(0, 0.5f), new(48), new(26, 0)), "film");
        card.adIcon.Name = "TVImage";
        twice.Child("Face/Content")!.Add(card.adIcon);
        (card.normalButton, card.adButton) = (take.Get<UIClickable>()!, twice.Get<UIClickable>()!);
        return new("RewardUI", Place.All())
        {
            new Animator(new AnimatorPlan { Entrance }) { InRealTime = true }, new CanvasGroup(),
            card.smallRewardScroll, card.largeRewardScroll, take, twice,
        };
    }

    static SceneObject Defeat(EndOfLevelUIRoot menu)
    {
        Label lost = TitleWords("RESULT/LOST"), fled = TitleWords("RESULT/FLED");
        (menu.defeatHeader, menu.fledheader) = (Title(lost, 160), Title(fled, 160));
        menu.defeatCard = new() { titles = [lost, fled] };
        menu.defeatConditions = new();
        var again = Controls.Button("Again", At(0, 0, 420, 128), "RESULT/AGAIN", leads: true, size: Lettering.mainButton);
        var back = Controls.Button("Continue", At(0, 0, 420, 128), "RESULT/BACK", size: Lettering.mainButton);
        (menu.replayClickable, menu.continueClickable) = (again.Get<UIClickable>()!, back.Get<UIClickable>()!);
        menu.ButtonContainer = new("Buttons", At(0, -356, 900, 128))
        {
            new UIVisibilityScaleFade(), new CanvasGroup(), new RowLayout { Spacing = 32, Alignment = new(0.5f) }, back, again,
        };
        var heroes = EndLevelStatsUI.Build(Left());
        menu.defeatHeroes = heroes.Get<EndLevelStatsUI>()!;
        menu.defeatHeroes.heroPerformanceTemplate.heroPortraitImage.Object.Active = false;    // faces that can fall lie there
        var faces = EndLevelHeroLineup.BuildFaces(Left(), EndLevelStatsUI.OverFaces, EndLevelHeroPerformanceUI.face);
        faces.Get<EndLevelHeroLineup>()!.fell += menu.defeatHeroes.MarkFallen;
        menu.defeatConditions.reason = Lettering.Plain(default, 40, alignment: TextAlignment.MiddleCentre);
        var stars = Stars();    // nobody wins them here
        var made = Card("Defeat", menu.defeatCard, defeat, roomForNames, heroes, faces, stars[0], stars[2], stars[1],
            menu.defeatHeader, menu.fledheader, new SceneObject("Reason", At(0, 84, 1080, 50)) { menu.defeatConditions.reason },
            Conditions(out menu.defeatConditions.starInfoPoolItem, y: 26), menu.ButtonContainer);
        made.Add(menu.defeatConditions);
        return made;

        static RectTransform Left() => At(leftRow + 6 + roomForNames / 2, rowHeight - 46, rowWidth + roomForNames, 200);
    }

    /// <summary>A page that covers the card below its stars.</summary>
    static SceneObject Page(string name, params ReadOnlySpan<SceneObject> parts)
    {
        var made = new SceneObject(name, At(0, -down, width, height))
        {
            new Animator(page) { InRealTime = true }, new CanvasGroup(), Panels.Sheet(Panels.cardRadius),
        };
        foreach (var part in parts) made.Add(part);
        made.Active = false;
        return made;
    }

    static SceneObject Badge(float x, float y) => new("New", At(x, y, 170, 72))
    {
        new Animator(page) { InRealTime = true }, new CanvasGroup(), new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.ember },
        new SceneObject("Words", Place.All(12)) { Lettering.Name("RESULT/NEW", Lettering.button, Palette.paper) },
    };

    static SceneObject Line(Label words, float y, float height = 90) => new("Words", At(0, y, width - 2 * Panels.largeInset, height))
    {
        words,
    };

    /// <summary>The page for a thing that was lost with the island.</summary>
    static SceneObject ItemPage(EndOfLevelUIRoot menu)
    {
        var token = MaskedSprite.Build("Picture", At(0, -34, 230, 230));
        (menu.itemLoc, menu.itemIcon) = (Lettering.Name(default, Lettering.panelTitle), token.Get<MaskedSprite>()!);
        menu.itemIcon.borders = [new(Palette.lamp, 1, outlineWidth: 1)];
        return menu.itemPanel = Page("Item", Line(Lettering.Name("RESULT/LOST_THING", 50), 170), token, Line(menu.itemLoc, -232, 120));
    }

    /// <summary>The card for a thing that was found, which the player takes before he reads on.</summary>
    static SceneObject FoundCard(EndOfLevelUIRoot menu)
    {
        var token = MaskedSprite.Build("Picture", At(0, 74, 230, 230));
        var popup = menu.itemPopup = new()
        {
            maskedSprite = token.Get<MaskedSprite>()!, nameLocalize = Lettering.Name(default, Lettering.panelTitle),
            text = Lettering.Story(default), news = Badge(190, 168),
        };
        popup.maskedSprite.borders = [new(Palette.lamp, 1, outlineWidth: 1)];
        popup.text.Alignment = TextAlignment.UpperCentre;
        var made = Page("Found", Line(Lettering.Name("RESULT/FOUND", 50), 256), token, popup.news, Line(popup.nameLocalize, -108, 110),
            Line(popup.text, -216, 104),
            Controls.Button("Take", At(0, -356, 460, 128), "BUTTONS/Common/Claim", popup.Done, leads: true, size: Lettering.mainButton));
        made.Add(popup);
        return made;
    }

    static SceneObject CheckpointPage(EndOfLevelUIRoot menu)
    {
        menu.checkpointReached = Line(Lettering.Name("CHECKPOINT/ISLAND_SUBTITLE", Lettering.panelTitle), -200, 120);
        menu.checkpointLost = Line(Lettering.Name("RESULT/HARBOUR_LOST", Lettering.panelTitle), -200, 120);
        return menu.checkpointPanel = Page("Checkpoint", Marks.Icon(At(0, 40, 290, 290), "ship"), menu.checkpointReached,
            menu.checkpointLost);
    }

    static SceneObject RecruitPage(EndOfLevelUIRoot menu)
    {
        var portrait = Portrait.Disc(At(0, 60, 270, 270), default);
        menu.recruitPortrait = portrait.GetBelow<Portrait>(inactive: true)!;
        (menu.recruitName, menu.traitLoc) = (Lettering.Name(default, Lettering.panelTitle), Lettering.Name(default, 50, Palette.softInk));
        menu.metaTraitPanel = Badge(420, -250);
        menu.traitPanel = Line(menu.traitLoc, -250);
        menu.traitPanel.Add(new Animator(page) { InRealTime = true });
        menu.traitPanel.Add(new CanvasGroup());
        return menu.recruitPanel = Page("Recruit", Banner.Pair(450), portrait, Line(menu.recruitName, -150, 120),
            menu.traitPanel, menu.metaTraitPanel);
    }

    /// <summary>The page for heroes who fell.</summary>
    static SceneObject FallenPage(EndOfLevelUIRoot menu)
    {
        const float size = 210;
        menu.fallenTitle = Lettering.Name(default, Lettering.panelTitle);
        var title = Line(menu.fallenTitle, 150, 110);
        title.Add(new LayoutElement { IsIgnored = true });
        var made = EndLevelHeroLineup.Build(At(0, -down, width, height), size, 40);
        (made.Name, made.Active) = ("Fallen", false);
        made.Add(new Animator(lineup) { InRealTime = true });
        made.Add(new CanvasGroup());
        made.Add(Panels.Sheet(Panels.cardRadius));
        made.Get<RowLayout>()!.Padding = new(0, 0, 0, 160);
        made.Add(title);
        menu.victoryHeroLineup = made.Get<EndLevelHeroLineup>()!;
        return made;
    }
}
