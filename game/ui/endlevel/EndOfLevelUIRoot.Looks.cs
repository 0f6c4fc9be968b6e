using static Varnhold.Skerrywar.UI.ResultCards;

namespace Varnhold.Skerrywar.UI;

// The screen as it is built: a card before slow rays, and pages that lie on it for a moment.
public sealed partial class EndOfLevelUIRoot
{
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
        var (won, found) = (VictoryCardUI.Build(out menu.victoryCard), EndLevelItemPopup.Build());
        (menu.victoryRewards, menu.itemPopup) = (won.Get<VictoryCardUI>()!, found.Get<EndLevelItemPopup>()!);
        var screen = new SceneObject("End of level", Place.All())
        {
            menu, new UIMenuAutoAdder(), new StateDependent { rules = [new() { states = [endOfLevel] }] },
            new ShaderConstantsOverride { modifiers = [new() { shaderId = "_Saturation", multiply = 0.15f, sortOrder = 1 }] },
            new SceneObject("Behind", Place.All(-400))
            {
                menu.gray, menu.softView, new SceneObject("Dim", Place.All()) { new RawImage { Colour = Palette.dim } }, rays,
            },
            won, menu.Defeat(),
            found, menu.ItemPage(), menu.CheckpointPage(), menu.RecruitPage(), menu.FallenPage(),
            menu.victoryRewards.stars,
        };
        screen.Active = false;
        return screen;
    }

    SceneObject Defeat()
    {
        Label lost = TitleWords("RESULT/LOST"), fled = TitleWords("RESULT/FLED");
        (defeatHeader, fledheader) = (Title(lost, 160), Title(fled, 160));
        defeatCard = new() { titles = [lost, fled] };
        var stars = Stars();    // nobody wins them here
        defeatConditions = new() { stars = stars };
        var again = Controls.Button("Again", At(0, 0, 420, 128), "RESULT/AGAIN", leads: true, size: Lettering.mainButton);
        var back = Controls.Button("Continue", At(0, 0, 420, 128), "RESULT/BACK", size: Lettering.mainButton);
        (replayClickable, continueClickable) = (again.Get<UIClickable>()!, back.Get<UIClickable>()!);
        ButtonContainer = new("Buttons", At(0, -356, 900, 128))
        {
            new UIVisibilityScaleFade(), new CanvasGroup(), new RowLayout { Spacing = 32, Alignment = new(0.5f) }, back, again,
        };
        var heroes = EndLevelStatsUI.Build(Left());
        defeatHeroes = heroes.Get<EndLevelStatsUI>()!;
        defeatHeroes.heroPerformanceTemplate.heroPortraitImage.Object.Active = false;    // faces that can fall lie there
        var faces = EndLevelHeroLineup.BuildFaces(Left(), EndLevelStatsUI.OverFaces, EndLevelHeroPerformanceUI.face);
        faces.Get<EndLevelHeroLineup>()!.fell += defeatHeroes.MarkFallen;
        defeatConditions.reason = Lettering.Plain(default, 40, alignment: TextAlignment.MiddleCentre);
        var made = Card("Defeat", defeatCard, defeat, roomForNames, heroes, faces, stars[0], stars[2], stars[1],
            defeatHeader, fledheader, new("Reason", At(0, 84, 1080, 50)) { defeatConditions.reason },
            Conditions(out defeatConditions.starInfoPoolItem, y: 26), ButtonContainer);
        made.Add(defeatConditions);
        return made;

        static RectTransform Left() => At(leftRow + 6 + roomForNames / 2, rowHeight - 46, rowWidth + roomForNames, 200);
    }

    /// <summary>The page for a thing that was lost with the island.</summary>
    SceneObject ItemPage()
    {
        var token = MaskedSprite.Build("Picture", At(0, -34, 230, 230));
        (itemLoc, itemIcon) = (Lettering.Name(default, Lettering.panelTitle), token.Get<MaskedSprite>()!);
        itemIcon.borders = [new(Palette.lamp, 1, outlineWidth: 1)];
        return itemPanel = Page("Item", Line(Lettering.Name("RESULT/LOST_THING", 50), 170), token, Line(itemLoc, -232, 120));
    }

    SceneObject CheckpointPage()
    {
        checkpointReached = Line(Lettering.Name("CHECKPOINT/ISLAND_SUBTITLE", Lettering.panelTitle), -200, 120);
        checkpointLost = Line(Lettering.Name("RESULT/HARBOUR_LOST", Lettering.panelTitle), -200, 120);
        return checkpointPanel = Page("Checkpoint", Marks.Icon(At(0, 40, 290, 290), "ship"), checkpointReached,
            checkpointLost);
    }

    SceneObject RecruitPage()
    {
        var portrait = Portrait.Disc(At(0, 60, 270, 270), default);
        recruitPortrait = portrait.GetBelow<Portrait>(inactive: true)!;
        (recruitName, traitLoc) = (Lettering.Name(default, Lettering.panelTitle), Lettering.Name(default, 50, Palette.softInk));
        metaTraitPanel = Badge(420, -250);
        traitPanel = Line(traitLoc, -250);
        traitPanel.Add(new Animator(page) { InRealTime = true });
        traitPanel.Add(new CanvasGroup());
        return recruitPanel = Page("Recruit", Banner.Pair(450), portrait, Line(recruitName, -150, 120),
            traitPanel, metaTraitPanel);
    }

    /// <summary>The page for heroes who fell.</summary>
    SceneObject FallenPage()
    {
        const float size = 210;
        fallenTitle = Lettering.Name(default, Lettering.panelTitle);
        var title = Line(fallenTitle, 150, 110);
        title.Add(new LayoutElement { IsIgnored = true });
        var made = EndLevelHeroLineup.Build(At(0, -down, width, height), size, 40);
        (made.Name, made.Active) = ("Fallen", false);
        made.Add(new Animator(lineup) { InRealTime = true });
        made.Add(new CanvasGroup());
        made.Add(Panels.Sheet(Panels.cardRadius));
        made.Get<RowLayout>()!.Padding = new(0, 0, 0, 160);
        made.Add(title);
        victoryHeroLineup = made.Get<EndLevelHeroLineup>()!;
        return made;
    }
}
