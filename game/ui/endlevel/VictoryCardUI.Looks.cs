using static Varnhold.Skerrywar.UI.ResultCards;

namespace Varnhold.Skerrywar.UI;

public sealed partial class VictoryCardUI
{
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
            new AnimatorState(shake, new Clip(0.4f).Move((Transform t) => t.LocalPosition.Y,
                Curve.Soft((0, -down), (0.18f, -down), (0.22f, -down - 4), (0.28f, -down + 3), (0.34f, -down - 1), (0.4f, -down)))
                .Call(0.18f, nameof(HearStar))),
        },
    };

    /// <param name="card">The card's own clip, which tells how the battle went.</param>
    public static SceneObject Build(out EndLevelCard card)
    {
        var title = TitleWords("RESULT/HOLDS");
        var coins = CoinGraphic.Build(At(460, 270, 180, 66), 0);
        card = new EndLevelCard { titles = [title], coin = coins.Get<CoinGraphic>()! };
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
        var made = Card("Victory", card, victory, 0, Title(title),
            EndLevelHeroLineup.Build(At(leftRow, rowHeight, rowWidth, face), face, gap), coins,
            rewards.starCheckPanel, rewards.rewardPanel);
        made.Add(rewards);
        return made;
    }

    static SceneObject RewardPanel(VictoryCardUI card)
    {
        // Cells have a size of their own; here each takes as much room as a face with its name, and reaches a little beyond it.
        const float scale = smallScale, fewGap = 100, manyGap = 70, smaller = 0.42f;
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
        var twice = Controls.Button("ADButton", At(430, -350, 340, 104), "RESULT/DOUBLE", card.OnDoubleRewardClick, size: 46).WithFilm();
        (card.normalButton, card.adButton) = (take.Get<UIClickable>()!, twice.Get<UIClickable>()!);
        return new("RewardUI", Place.All())
        {
            new Animator(new AnimatorPlan { Entrance }) { InRealTime = true }, new CanvasGroup(),
            card.smallRewardScroll, card.largeRewardScroll, take, twice,
        };
    }
}
