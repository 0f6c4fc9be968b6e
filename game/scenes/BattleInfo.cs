using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// The top of the screen during a battle: pause, the island with its raiders, and the coins. It also holds what breaks or appears for a
/// moment.
/// </summary>
static class BattleInfo
{
    const float edge = 48, plaque = 100;

    /// <param name="title">The island's title, which stays a moment longer than the rest: it tells how the battle went.</param>
    public static SceneObject Build(IslandStateTree states, out SceneObject title)
    {
        var coins = Lettering.Name(Words.Plain("0"), Lettering.figure, alignment: TextAlignment.MiddleCentre);
        var zoom = Controls.Slider("Slider", Place.AtRight(edge + 20, 168, 240, 60), 0, parts: 4);
        zoom.Add(new UIVisibilityScaleFade());
        zoom.Add(new CanvasGroup());
        zoom.Add(new TallPlace(Place.AtRight(edge + 20, 380, 240, 60)));
        var info = new BattleShowInfoUI
        {
            zoomSlider = zoom.Get<Slider>()!, coinText = new(),
            levelLabel = Lettering.Name(Words.Plain(""), Lettering.text, Palette.softInk),
            killSlider = new()
            {
                Line = 3, LineColour = Palette.ink, Colour = Palette.shadedPaper, FillColour = Palette.lamp, CatchesPointer = false,
            },
            rotateHint = GestureSign.Turn(), zoomHint = GestureSign.Nearer(),
        };
        // Keys and gamepads have their own way to pause.
        info.m_PauseBtnObj = Controls.Disc("Pause", Place.At(edge, 40, 104, 104), "pause", info.OnClickPaunseButton).WithoutFocus();
        info.m_PauseBtnObj.Add(new TouchPauseButton());
        info.m_PauseBtnObj.Add(new PlatformUIScaler    // for fingers on a small screen
        {
            platformSettings = new()
            {
                platformVariants = [new() { platform = EPlatform.Phone | EPlatform.SwitchHandheld, settings = new() { UIScale = 1.25f } }],
            },
        });
        SceneObject house = StarLoss.Build("HouseStar", new(0, 200), burns: true), hero = StarLoss.Build("HeroStar", new(0, 150));
        (info.houseStar, info.heroStar) = (house.Get<StarLoss>()!, hero.Get<StarLoss>()!);
        title = Title(info, states);
        title.Get<IslandTitle>()!.pauseButton = info.m_PauseBtnObj;
        return new("Info", Place.All())
        {
            info,
            new SceneObject("StarLostNode", Place.All()) { house, hero },
            info.m_PauseBtnObj,
            new SceneObject("Coins", Place.AtRight(edge, 52, 172, 88))
            {
                Panels.Plaque(),
                Marks.Icon(RectTransform.At(new(0, 0.5f), new(62), new(12, 0)), "coin"),
                new SceneObject("Text", RectTransform.At(new(1, 0.5f), new(88, 60), new(-14, 0))) { coins, info.coinText },
            },
            zoom, info.rotateHint, info.zoomHint,
        };
    }

    /// <summary>
    /// The island's title, as wide as its content. Before the fight it shows which raiders come, and then how many ships are still to come.
    /// </summary>
    static SceneObject Title(BattleShowInfoUI info, IslandStateTree states)
    {
        const float side = 44, gap = 24, head = 62;
        var face = AgentInfo.Build(head);
        var subtitle = Lettering.Plain(default, Lettering.note, Palette.paper, TextAlignment.MiddleCentre);
        subtitle.BestFit = false;
        var name = Lettering.Name(default, Lettering.islandName);
        (name.BestFit, info.levelLabel.BestFit) = (false, false);
        var title = new IslandTitle { islandNameText = name, islandSubtitleText = subtitle, m_AgentInfo = face.Get<AgentInfo>()! };
        title.subtitleContainer = new("Subtitle", Corner(edge + side - 28, 160, 60))
        {
            Panels.Badge(),
            new RowLayout { Padding = new(28, 0, 28, 0), StretchesHeight = true }, new SizeFitter { FitsHeight = false },
            new UIVisibilityScaleFade(), new CanvasGroup(), new SceneObject("Words", new RectTransform()) { subtitle },
        };
        var beaten = new RectTransform
        {
            AnchorMin = new(0, 0), AnchorMax = new(1, 0), AnchoredPosition = new(0, 17), SizeDelta = new(-16, 13),
        };
        var fleet = new SceneObject("Fleet", new RectTransform { SizeDelta = new(0, plaque) })
        {
            new StateDependent { rules = [new() { states = [states.loadoutState, states.battleState] }] },
            new RowLayout { Padding = new(0, 14, 0, 0), Alignment = new(0, 0.5f) }, new SizeFitter { FitsHeight = false },
            new LayoutElement { MinSize = new(-1, plaque), PreferredSize = new(-1, plaque) },
            ShipTally.Build(plaque - 14),
            new SceneObject("Beaten", beaten)
            {
                new StateDependent { rules = [new() { states = [states.battleState] }] }, info.killSlider,
                new LayoutElement { IsIgnored = true },
            },
        };
        var see = new SeeThrough();
        var sign = new SceneObject("Sign", Corner(edge, 46, plaque))
        {
            see, see.group, Panels.Plaque(), new RowLayout { Padding = new(side, 0, side, 0), Spacing = gap, Alignment = new(0, 0.5f) },
            new SizeFitter { FitsHeight = false },
            new SceneObject("Level", new RectTransform()) { info.levelLabel },
            new SceneObject("Name", new RectTransform()) { name },
            new SceneObject("Raiders", new RectTransform { SizeDelta = new(0, plaque) })
            {
                new StateDependent { rules = [new() { states = [states.loadoutState, states.deployState, states.prepareState] }] },
                new RowLayout { Spacing = 10, Alignment = new(0, 0.5f) }, face,
            },
            fleet,
        };
        title.sign = (RectTransform)sign.Transform;
        return new("Title", Place.All())
        {
            new StateDependent
            {
                rules =
                [
                    new() { states = [states.loadoutState, states.playState, states.endOfLevelState] },
                    new()
                    {
                        type = State.RuleType.CantHave,
                        states = [states.resultIntroState, states.rewardRevealState, states.resultButtonsState],
                    },
                ],
            },
            title, sign,
            new SceneObject("Kind", Place.All())
            {
                new StateDependent { rules = [new() { states = [states.playState, states.endOfLevelState] }] }, title.subtitleContainer,
                new StateChangeEvent    // by the first blow the player knows what kind of island it is
                {
                    rules = [new() { states = [states.battleState] }],
                    whenTrue = new BoundEvent().Bind(title, static title => title.HideSubtitle()),
                },
            },
        };

        static RectTransform Corner(float left, float top, float height) =>
            new()
            {
                AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), AnchoredPosition = new(left, -top),
                SizeDelta = new(0, height),
            };
    }
}
