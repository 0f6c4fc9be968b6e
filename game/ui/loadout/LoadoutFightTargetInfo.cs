using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>What each star of an island asks for, and what it brings. A press folds it down to the stars.</summary>
public sealed class LoadoutFightTargetInfo : Component
{
    public const float height = 112;

    /// <summary>Height on tall screens, where the stars stand one below the other.</summary>
    public const float tallHeight = mostStars * tallStep + 28;

    const int mostStars = 3;
    const float tallStep = 84;
    const float star = 62, wordsFrom = star + 24, prizeWidth = 104, arrow = 24, side = 28;
    const float folded = mostStars * (star + 22) + 2 * side + arrow;

    /// <summary>One star with its condition, and the prize or the mark that it has been won.</summary>
    sealed record Target(Image star, Label condition, SceneObject done, Prizes prize);

    readonly AgentStateRoot motions = new(1);
    readonly FloatTargetAnimator folding;
    readonly Target[] targets = new Target[mostStars];

    /// <summary>Says to which side a press folds the panel. It turns about its middle.</summary>
    readonly SceneObject jiantou = Marks.Mark(
        new() { AnchorMin = new(1, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(arrow), AnchoredPosition = new(-18, 0) },
        "chevron", Palette.softInk);

    CanvasGroup details = null!;
    RectTransform place = null!;
    float fold, unfoldedEdge;

    LoadoutFightTargetInfo() => folding = new("Fold", () => fold, ShowFold, motions.rootState, new LerpTowards(8, 0.5f));

    /// <param name="place">Reaches from side to side.</param>
    public static SceneObject Build(RectTransform place)
    {
        var info = new LoadoutFightTargetInfo { place = place, details = new(), unfoldedEdge = place.OffsetMax.X };
        info.jiantou.Transform.LocalScale = new(-1, 1, 1);
        SceneObject stars = new("Stars", Place.All()), details = new("Details", Place.Between(side, side, 14)) { info.details };
        for (var i = 0; i < mostStars; i++)
        {
            var sign = Marks.Icon(Place.At(0, 0, star, star), "star-open");
            stars.Add(sign);
            var done = Marks.Mark(RectTransform.At(new(0, 0.5f), new(40)), "check", Palette.softInk);
            var prize = Prizes.Build(RectTransform.At(new(0, 0.5f), new(prizeWidth, 54)), 54,
                new RowLayout { Spacing = 14, Alignment = new(0, 0.5f) }, out var prizes);
            var condition = Lettering.Plain(default, 38);
            condition.Wraps = true;
            info.targets[i] = new(sign.Get<Image>()!, condition, done, prizes);
            details.Add(new SceneObject("Target", Part(new(i / (float)mostStars, 0), new((i + 1) / (float)mostStars, 1)))
            {
                new TallPlace(Part(new(0, 1 - (i + 1) / (float)mostStars), new(1, 1 - i / (float)mostStars))),
                new SceneObject("Condition", Place.Between(wordsFrom, prizeWidth + 24)) { condition }, done, prize,
            });
        }
        return new SceneObject("Targets", place)
        {
            info, Panels.Plaque(), new SceneObject("Touch", Place.All()) { new EmptyGraphic() }, details, stars, info.jiantou,
        }.Pressable(info.OnButtonClick);
    }

    static RectTransform Part(Vector2 from, Vector2 to) => new() { AnchorMin = from, AnchorMax = to, SizeDelta = Vector2.Zero };

    public void Refresh(LevelInfoItem row, StoryLevelRecord? record)
    {
        for (var i = 0; i < mostStars; i++)
        {
            var isWon = record is { Won: true } && record.Stars.ElementAtOrDefault(i) == 1;
            var target = targets[i];
            target.star.Sprite = Pictures.Named(isWon ? "star" : "star-open");
            target.condition.words = StarCondtionInfo.Instance.Find(row.StarConditions[i])!.ConditonDesc;
            target.done.Active = isWon;
            target.prize.Object.Active = !isWon;
            target.prize.Show(RewardManager.ThingsIn(row.StarReward[i]!.list));
        }
    }

    void OnButtonClick() => folding.Target = 1 - folding.Target;

    void ShowFold(float value)
    {
        fold = value;
        var foldedEdge = place.OffsetMin.X + (TallPlace.isNeeded ? star + 2 * side + arrow : folded);
        place.AnchorMax = place.AnchorMax with { X = 1 - value };
        place.OffsetMax = place.OffsetMax with { X = Maths.Lerp(unfoldedEdge, foldedEdge, value) };
        details.Alpha = 1 - value;
        jiantou.Transform.LocalScale = new(2 * value - 1, 1, 1);
        PlaceParts();
    }

    /// <summary>The stars stand before their conditions, or side by side, and the prizes behind them.</summary>
    void PlaceParts()
    {
        const float first = side + 8 + star / 2;
        var part = (place.Size.X - 2 * side) / mostStars;
        for (var i = 0; i < mostStars; i++)
            targets[i].star.RectTransform.AnchoredPosition =
                TallPlace.isNeeded ? new(first, -14 - (i + 0.5f) * tallStep) : new(first + i * part, -height / 2);
        foreach (var target in targets)
        {
            var behind = wordsFrom + target.condition.ShownWidth + 16;
            foreach (var sign in (SceneObject[])[target.done, target.prize.Object])
                ((RectTransform)sign.Transform).AnchoredPosition = new(behind, 0);
        }
    }

    protected override void OnUpdate()
    {
        motions.UpdateStates();
        // The window may have another size
        if (fold > 0) ShowFold(fold);
        else PlaceParts();
    }
}
