using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>A stop of the trail: its number, above it what all players get there, and below what the pass adds.</summary>
public sealed class WarTokenUIMenuRewardItem : Component
{
    public const float width = 211;
    const float ring = 58, prize = 52, pale = 0.42f, above = 52, below = 194;

    readonly Label m_LevelText = Lettering.Name(default, 30);
    readonly RoundedBox stone = new() { Radius = RoundedBox.Round, Line = 5, LineColour = Palette.ink, CatchesPointer = false };
    readonly CanvasGroup pass = new();
    readonly ControlLook look = new() { relief = Relief.cell };
    Prizes gifts = null!, giftsToTake = null!, more = null!;
    SceneObject m_ReceiveBtn = null!, m_OnReceiveBtn = null!;
    WarTokenLevel level = null!;

    /// <summary>The button that takes the gifts.</summary>
    public IUINavigable? takes => m_ReceiveBtn.Get<IUINavigable>();

    public bool leads { set => look.leads = value; }

    public static WarTokenUIMenuRewardItem Build(Action<WarTokenLevel> take)
    {
        var stop = new WarTokenUIMenuRewardItem();
        stop.m_ReceiveBtn = Controls.Control("Take", Middle(above, 176, 80), stop.look, () => take(stop.level),
            Prizes.Build(Place.All(), prize, new RowLayout { Alignment = new(0.5f) }, out stop.giftsToTake, arePressed: true));
        stop.m_ReceiveBtn.Add(Marks.News(RectTransform.At(new(1, 1), new(34), new(4, 8))));
        // Gifts that wait stay in sight
        stop.m_ReceiveBtn.Add(new ScaledScrollItem { target = stop.m_ReceiveBtn.Child("Face")!.Transform });
        stop.m_OnReceiveBtn = new SceneObject("Taken", Middle(above, 80, 80))
        {
            Controls.TouchArea(new(80)), Marks.Mark(RectTransform.At(new(0.5f), new(44)), "check", Palette.softInk),
        }.Pressable(static () => TipsManagerUIMenu.Instance.ShowTip("OnReceived")).WithoutFocus();
        _ = new SceneObject("Stop", new RectTransform { SizeDelta = new(width, WarTokenUI.height - 28) })
        {
            stop,
            new SceneObject("Number", Middle(WarTokenUI.line, ring, ring))
            {
                stop.stone, new SceneObject("Figure", Place.All(6)) { stop.m_LevelText },
            },
            Prizes.Build(Middle(above, width, prize), prize, new RowLayout { Alignment = new(0.5f) }, out stop.gifts),
            new SceneObject("Pass", Middle(below, width, prize))
            {
                stop.pass, Prizes.Build(Place.All(), prize, new RowLayout { Alignment = new(0.5f) }, out stop.more),
            },
            stop.m_OnReceiveBtn, stop.m_ReceiveBtn,
        };
        return stop;

        static RectTransform Middle(float fromTop, float width, float height) => new()
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), AnchoredPosition = new(0, -fromTop), SizeDelta = new(width, height),
        };
    }

    /// <param name="hasPass">Whether there is a pass to buy, or the player has it.</param>
    public void Show(WarTokenLevel level, bool hasPass)
    {
        this.level = level;
        m_LevelText.words = Words.Plain(level.Level.ToString(CultureInfo.InvariantCulture));
        stone.Colour = level.Reached ? Palette.lamp : Palette.paper;
        var canTake = level is { Reached: true, Received: false };
        (m_ReceiveBtn.Active, m_OnReceiveBtn.Active, gifts.Object.Active) = (canTake, level.Received, !level.Reached);
        gifts.Show(RewardManager.ThingsIn(level.NormalReward));
        giftsToTake.Show(RewardManager.ThingsIn(level.NextReward));
        pass.Object.Active = hasPass;
        pass.Alpha = PlayerData.HasSeniorPass ? 1 : pale;
        more.Show(RewardManager.ThingsIn(level.HighReward));
    }
}
