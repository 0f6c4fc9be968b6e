using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

public enum FindBoxType { DIAMOND = 0, GOLD = 1 }

/// <summary>A chest that was found on the map, with gems or coins. It opens for a film.</summary>
public sealed class FindBoxUI : Component, IGameSetup
{
    const string openTerm = "FindBoxUI/ReceiveBtn", noFilmTerm = "FindBoxUI/NoFilm";

    /// <summary>Seconds that a player need not wait any more before a film.</summary>
    const int soon = 2;

    /// <summary>Distance of the button's words from its ends, and from the one where a film's sign stands.</summary>
    const float side = 44, besideSign = 116;

    // Set by Build

    public UIClickable watchAdButton = null!;
    public Label watchAdText = null!, rewardText = null!;
    public SceneObject tvImage = null!, goldNode = null!, diamondNode = null!, goldIcon = null!, diamondIcon = null!;
    public ProgressBarItem adProgress = null!;

    FindBoxType boxType;

    /// <summary>What the button shows: the seconds to wait, whether it can open the chest at all, and whether that takes a film.</summary>
    (int wait, bool isAvailable, bool isFilm)? shown;

    Film film => FilmOf(boxType);

    public static Film FilmOf(FindBoxType box) => box == FindBoxType.GOLD ? Film.ChestOfCoins : Film.ChestOfGems;

    public static SceneObject Build()
    {
        const float width = FindBoxContainer.width - 2 * 80;
        var box = new FindBoxUI
        {
            watchAdText = Lettering.Name(openTerm, Lettering.mainButton),
            rewardText = Lettering.Name(Words.Plain(""), Lettering.panelTitle),
            tvImage = Marks.Mark(RectTransform.At(new(0, 0.5f), new(60), new(side, 0)), "film"),
            goldNode = Chest("GoldNode", "chest-gold"), diamondNode = Chest("DiamondNode", "chest-silver"),
            goldIcon = Marks.Icon(new() { SizeDelta = new(84) }, "coin"), diamondIcon = Marks.Icon(new() { SizeDelta = new(84) }, "gem"),
        };
        box.rewardText.BestFit = false;
        var button = Controls.Control("WatchADBtn", Place.InMiddle(520, 124, -334),
            new ControlLook { leads = true }, press: null, box.tvImage);
        // The words stand beside the content, which pales while the button is closed: the player wants to read how long it takes.
        button.Child("Face")!.Add(new SceneObject("Text", Place.Between(besideSign, side)) { box.watchAdText });
        var progress = ProgressBarItem.Build(Place.InMiddle(width, 88, -208));
        (box.watchAdButton, box.adProgress) = (button.Get<UIClickable>()!, progress.Get<ProgressBarItem>()!);
        return new("Container", Place.All())
        {
            box,
            new SceneObject("Title", Place.InMiddle(width, 100, 344)) { Lettering.Name("FindBoxUI/Title", Lettering.panelTitle) },
            box.goldNode, box.diamondNode,
            new SceneObject("RewardsNode", Place.InMiddle(width, 90, -80))
            {
                new RowLayout { Spacing = 20, Alignment = new(0.5f) },
                box.goldIcon, box.diamondIcon, new SceneObject("Text", new RectTransform()) { box.rewardText },
            },
            Panels.Divider(Place.InMiddle(width, 2.5f, -146)),
            progress, button,
        };

        static SceneObject Chest(string name, string picture) => new(name, Place.InMiddle(320, 320, 130))
        {
            new SceneObject("Light", Place.InMiddle(220, 150))
            {
                new RoundedBox
                {
                    Radius = RoundedBox.Round, Colour = Colour.Clear, Glow = new(Palette.glow, 40, Spread: 24), CatchesPointer = false,
                },
            },
            Marks.Icon(Place.All(), picture),
        };
    }

    public void OnGameAwake()
    {
        watchAdButton.clicked += OnWatchADCBtnlick;
        watchAdButton.disabledClicked += OnWatchADCBtnlick;
    }

    public void SetBoxType(FindBoxType type)
    {
        boxType = type;
        goldNode.Active = goldIcon.Active = type == FindBoxType.GOLD;
        diamondNode.Active = diamondIcon.Active = type == FindBoxType.DIAMOND;
        if (AdInfo.Instance.Find(film) is { RewardType: FilmGift.Parcel, RewardParams: [var parcel, ..] }
            && ProduceInfo.Instance.Find(parcel) is { } row && RewardManager.BuildProduceInfos(row) is [{ Inner: ResourceData gift }, ..])
            rewardText.Value = ((long)gift.count).ToString(CultureInfo.InvariantCulture);
        RefreshButton();
        adProgress.Setup();
    }

    protected override void OnUpdate() => RefreshButton();

    /// <summary>The button opens the chest, shows how long the player has to wait, or says that there is no film.</summary>
    void RefreshButton()
    {
        var (wait, isAvailable) = (ADTimerManager.GetRemainingSeconds(film), ADManager.Instance.IsAvailable(film));
        var isFilm = !PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD);
        if (shown == (wait, isAvailable, isFilm)) return;
        shown = (wait, isAvailable, isFilm);
        tvImage.Active = isFilm;
        ((RectTransform)watchAdText.Transform).OffsetMin = new(isFilm ? besideSign : side, 0);
        var countingDown = wait > 0;
        watchAdButton.disabled = countingDown || !isAvailable;
        watchAdText.words = countingDown ? Words.Plain(ServerClock.Roughly(wait * 1000L)) : isAvailable ? openTerm : noFilmTerm;
        watchAdText.Colour = watchAdButton.disabled ? Palette.softInk : Palette.ink;
    }

    void OnWatchADCBtnlick()
    {
        if (ADTimerManager.GetRemainingSeconds(film) >= soon) Say("UI/Common/PlayAdError");
        else if (!ADManager.Instance.IsAvailable(film)) Say("Error/40");
        else ADManager.Instance.PlayAd(film, "");
    }

    static void Say(string term) => TipsManagerUIMenu.Instance.ShowTip(term);
}
