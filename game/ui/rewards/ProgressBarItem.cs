namespace Varnhold.Skerrywar.UI;

/// <summary>Counts the films that the player has watched. Every few of them bring gems, which are taken here.</summary>
public sealed class ProgressBarItem : Component
{
    public ScaleBar m_MaxImage = null!;
    public Label m_CountText = null!, m_GetRewardCountText = null!;
    public UIClickable m_GetRewardBtn = null!;

    int adsNeeded;
    AdvertCounters? counters;

    public static SceneObject Build(RectTransform place)
    {
        const float height = 88, gift = 216, count = 110, gap = 24;
        var amount = Lettering.Name(Words.Plain(""), Lettering.figure);
        var button = Controls.Control("Gems", Place.AtRight(0, 0, gift, height), new ControlLook(), press: null,
            Marks.Icon(RectTransform.At(new(0, 0.5f), new(60), new(24, 0)), "gem"),
            new SceneObject("Amount", RectTransform.At(new(1, 0.5f), new(100, 60), new(-24, 0))) { amount });
        var bar = Marks.Bar(Place.At(64 + gap, 30, place.SizeDelta.X - gift - count - 64 - 3 * gap, 28), 0, parts: 3);
        var item = new ProgressBarItem
        {
            m_MaxImage = bar.Get<ScaleBar>()!, m_CountText = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.softInk),
            m_GetRewardCountText = amount, m_GetRewardBtn = button.Get<UIClickable>()!,
        };
        return new("ADProgressBar", place)
        {
            item, Marks.Mark(Place.At(0, 12, 64, 64), "film", Palette.softInk), bar,
            new SceneObject("Count", Place.AtRight(gift + gap, 0, count, height)) { item.m_CountText }, button,
        };
    }

    protected override void OnCreate()
    {
        m_GetRewardBtn.clicked += OnReceiveBtnClick;
        m_GetRewardBtn.disabledClicked += static () => DataManager.Player?.CanClaimAdvertReward(showTip: true);
    }

    /// <summary>Shows how things stand. Called whenever the screen around it opens.</summary>
    public void Setup()
    {
        var setting = Proto.ConfigInfo.Of(Proto.Setting.FilmsForGems);
        m_MaxImage.Parts = adsNeeded = setting[0];
        m_GetRewardCountText.Value = "×" + Qel.Utilities.IntStringCache.GetNumber(setting[1]);
        if (counters != DataManager.Player?.adverts)
        {
            Forget();
            counters = DataManager.Player?.adverts;
            if (counters is not null) counters.changed += RefreshBar;
        }
        RefreshBar();
    }

    void Forget()
    {
        if (counters is not null) counters.changed -= RefreshBar;
    }

    protected override void OnDestroy() => Forget();

    void RefreshBar()
    {
        var watched = counters?.remainLookCount ?? 0;
        m_MaxImage.Amount = Math.Min(1, watched / (float)adsNeeded);
        m_CountText.Value = $"({watched}/{adsNeeded})";
        m_GetRewardBtn.disabled = counters is null || !counters.CanClaim(showTip: false);
    }

    /// <summary>Takes the gems. The button is closed until the server has answered, so that they are taken once.</summary>
    void OnReceiveBtnClick()
    {
        m_GetRewardBtn.disabled = true;
        new ReceiveLookAdRewardCommand { onFailure = _ => RefreshBar() }.Send();
    }
}
