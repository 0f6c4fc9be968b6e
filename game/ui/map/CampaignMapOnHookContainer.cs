using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The harvest: what the villages have gathered for the player while he was elsewhere.</summary>
public sealed class CampaignMapOnHookContainer : PlayerScreen
{
    const float width = 960, height = 512, inset = 52, inner = width - 2 * inset, bottom = 44, button = 104, triple = 386;
    const int hour = 3600;

    readonly Label rate = Lettering.Plain(default, colour: Palette.softInk), prosperity = Lettering.Name(default, Lettering.figure);
    readonly Label clock = Lettering.Plain(default, 36), limit = Lettering.Plain(default, 36, Palette.softInk, TextAlignment.MiddleRight);
    Rows<CampaignMapOnHookContainerHouseInfo> houses = null!;
    ScaleBar bar = null!;
    SceneObject take = null!, threeTimes = null!;
    Offer offer = null!;
    readonly OneRequest request = new();
    double nextSecond;

    public static SceneObject Build()
    {
        var menu = new CampaignMapOnHookContainer { TopResource = true, beginsAtLamp = true };
        var cells = new SceneObject("Houses", Place.AcrossTop(inset, 112, CampaignMapOnHookContainerHouseInfo.height))
        { new RowLayout { Spacing = 20 } };
        menu.houses = new(cells, CampaignMapOnHookContainerHouseInfo.Make);
        var filling = Marks.Bar(Place.AcrossTop(inset, 250, 26), 0, 8);
        menu.bar = filling.Get<ScaleBar>()!;
        menu.rate.BestFit = false;
        menu.take = Offer.Inline(Place.AtBottom(inset, bottom, inner, button), "HARVEST/TAKE", menu.OnReceiveBtnClick, out menu.offer);
        menu.threeTimes = Controls.Button("Triple", Place.AtBottomRight(inset, bottom, triple, button),
            "HARVEST/TRIPLE", menu.OnThreeReceiveBtnClick, size: 46).WithFilm();
        var title = Lettering.Name("HARVEST/TITLE", Lettering.islandName);
        title.BestFit = false;
        return Screens.Dialog("Harvest", menu, new(width, height),
            Controls.Control("Why", Place.AtRight(-28, -28, 88, 88), new ControlLook(), menu.Explain,
                new SceneObject("Sign", Place.All()) { Lettering.Name(Words.Plain("?"), Lettering.mainButton) }),
            new("Title", Place.AcrossTop(inset, 24, 76))
            {
                new RowLayout { Spacing = 28, Alignment = new(0, 0.5f) },
                new SceneObject("Name", new RectTransform()) { title }, new SceneObject("Rate", new RectTransform()) { menu.rate },
            },
            Marks.Icon(Place.AtRight(inset + 96, 32, 60, 60), "sheaf"),
            new("Prosperity", Place.AtRight(inset + 30, 32, 60, 60)) { menu.prosperity },
            cells, filling,
            new("Clock", Place.At(inset, 284, inner / 2, 56)) { menu.clock },
            new("Limit", Place.AtRight(inset, 284, inner / 2, 56)) { menu.limit },
            menu.take, menu.threeTimes);
    }

    /// <summary>An amount of coins in an hour. A few houses bring less than one.</summary>
    internal static string AnHour(double coins) => "+" + Numerals.AnHour(coins);

    public override void OpenMenu()
    {
        DataManager.Player?.RequestStoryInfo();    // islands may have been won or lost since
        base.OpenMenu();
    }

    /// <summary>Says where the coins come from, what makes them more, and when there is no more room for them.</summary>
    void Explain()
    {
        var full = new Words("UI/Benefits/Tip3").With("1", $"{StoryData.longestSeconds / hour}");
        var lines = string.Join("\n", new Words("HARVEST/WHY"),
            $"{new Words("HARVEST/TITLE")}: {new Words("TABLE/RESOURCE/5/TEXT")}", full);
        MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, Words.Plain(lines));
    }

    protected override void Show(PlayerData player)
    {
        if (player.storyData is not { } villages) return;
        rate.words = Words.Plain(AnHour(villages.goldRate * (hour / ConfigInfo.Of(Setting.HarvestTime)[0])));
        prosperity.words = Words.Plain($"{player.GetProsperity().count}");
        houses.Show(villages.houses.Zip(villages.houseIncome), static house => house.First.Type, static (row, house) =>
            row.Fill(house.First.Type, house.First.Count, house.Second));
        var (gathered, longest) = ((int)villages.gatheredSeconds, StoryData.longestSeconds);
        (bar.Amount, bar.Parts) = ((float)gathered / longest, longest / hour);
        clock.words = new Words("UI/Benefits/Collected").With("Timer", ServerClock.FormatHourMinSec(gathered));
        limit.words = new Words("UI/Benefits/Tip3").With("1", $"{longest / hour}");
        var hasFilm = ADManager.HasInstance && ADManager.Instance.IsAvailable(Film.TripleHarvest);
        threeTimes.Active = hasFilm;
        ((RectTransform)take.Transform).OffsetMax = new(inset + inner - (hasFilm ? triple + 24 : 0), bottom + button);
        offer.ShowGift(Thing.Resource(ResourceId.Gold, villages.gatheredGold));
        threeTimes.Get<UIClickable>()!.disabled = offer.button.disabled;    // three times nothing is nothing
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!isOpen || Time.RealNow < nextSecond) return;
        nextSecond = Time.RealNow + 1;
        Refresh();
    }

    void OnReceiveBtnClick() => request.Send(new AutoStoryRewardCommand { callback = _ => CloseMenu() });

    void OnThreeReceiveBtnClick() => ADManager.Instance.PlayAd(Film.TripleHarvest, "", gift =>
    {
        if (gift is null) return;
        DataManager.Player?.storyData?.Empty();
        CloseMenu();
        RewardManager.Instance.Show(gift.RewardList, times: 3);
    });
}
