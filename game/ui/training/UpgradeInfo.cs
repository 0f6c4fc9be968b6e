using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The card that tells of one place of a hero: what the next level brings, what it costs, and what is in the way.</summary>
public sealed class UpgradeInfo : Component
{
    public const float width = 730, height = 800;
    const float inset = Panels.largeInset, raider = 84;

    static readonly Words none = Words.Plain("");

    readonly Label title = Lettering.Name(default, Lettering.panelTitle, alignment: TextAlignment.LowerLeft);
    readonly Label level = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.LowerRight);
    readonly Label story = Lettering.Story(default, Lettering.note), reason = Lettering.Plain(default, Lettering.note, Palette.softInk);
    readonly Label raidersTitle = Lettering.Plain(default, Lettering.note, Palette.softInk);
    SceneObject changesList = null!, raidersRow = null!, choicesRow = null!, closed = null!, find = null!, film = null!;
    Rows<ChangeRow> changes = null!;
    Rows<UpgradeToken> choices = null!;
    Rows<Counted> raiders = null!;

    /// <summary>Told of the number of what the player has chosen.</summary>
    [NotCloned] public Action<int>? choose;

    public Offer offer { get; private set; } = null!;

    /// <summary>The thing that the card tells of, as a row of ItemInfo.</summary>
    int thing;

    /// <summary>The first of the things to choose from.</summary>
    public SceneObject? FirstChoice => choicesRow.Children.FirstOrDefault();

    /// <summary>A raider's face, and how many of his kind.</summary>
    sealed class Counted : Component
    {
        public Image picture = null!;
        public Label count = null!;

        public static Counted Make()
        {
            var face = Marks.Icon(RectTransform.At(new(0, 0.5f), new(raider)), "person");
            var made = new Counted { picture = face.Get<Image>()!, count = Lettering.Plain(default, Lettering.note) };
            _ = new SceneObject("Raiders", new RectTransform { SizeDelta = new(raider) })
            {
                made, face, new SceneObject("Count", Place.At(raider + 8, 0, 60, raider)) { made.count },
            };
            return made;
        }
    }

    public static SceneObject Build(RectTransform place, Action learn, out UpgradeInfo info)
    {
        info = new();
        var list = info.changesList = new("Changes", new RectTransform()) { new ColumnLayout { StretchesWidth = true } };
        info.changes = new(list, ChangeRow.Make);
        info.choicesRow = new("Choices", new RectTransform()) { new RowLayout { Spacing = 28 } };
        info.choices = new(info.choicesRow, UpgradeToken.Make);
        var faces = new SceneObject("Faces", new RectTransform()) { new RowLayout { Spacing = 14 } };
        info.raiders = new(faces, Counted.Make);
        info.raidersRow = new("Raiders", new RectTransform())
        {
            new RowLayout { Spacing = 24, Alignment = new(0, 0.5f) },
            new SceneObject("Title", new RectTransform()) { info.raidersTitle }, faces,
        };
        info.closed = Marks.Mark(new() { SizeDelta = new(40) }, "lock", Palette.softInk);
        var reasons = new SceneObject("Reason", Place.AtBottom(inset, 174, width - 2 * inset, 48))
        {
            new RowLayout { Spacing = 14, Alignment = new(0, 0.5f) }, info.closed,
            new SceneObject("Words", new RectTransform()) { info.reason },
        };
        var made = info;
        info.find = new("Find", new RectTransform())
        {
            new LayoutElement { PreferredSize = new(-1, 88) },
            Controls.Button("Where", Place.At(0, 0, 420, 80), "HEROES/HOW_TO_GET",
                () => ItemObtainUI.ShowObtainUI(made.thing, HandBookPage.Item), size: 36),
        };
        var body = new SceneObject("Body", Place.At(inset, 150, width - 2 * inset, height - 150 - 220))
        {
            new ColumnLayout { StretchesWidth = true, Spacing = 24 },
            new SceneObject("Story", new RectTransform()) { info.story }, list, info.choicesRow, info.raidersRow, info.find,
        };
        var buy = Offer.Inline(Place.AtBottom(inset, 44, width - 2 * inset, 112), "BUTTONS/Common/Upgrade", learn, out var offer);
        info.offer = offer;
        offer.invites = true;
        info.film = Marks.Mark(new() { SizeDelta = new(56) }, "film");
        buy.Child("Face/Content/Offer")!.Add(info.film);
        info.film.SiblingIndex = 0;
        return new("Info", place)
        {
            info, Panels.Sheet(Panels.largeRadius),
            new SceneObject("Title", Place.At(inset, 40, 470, 96)) { info.title },
            new SceneObject("Level", Place.AtRight(inset, 48, 150, 80)) { info.level },
            body, reasons, buy,
        };
    }

    /// <param name="owned">How much there is of what the player pays with.</param>
    /// <param name="choice">What the player has chosen of what there is to choose from.</param>
    public void Show(Func<Thing, double> owned, Lesson lesson, int choice)
    {
        (title.words, story.words) = (lesson.title, lesson.story);
        level.words = lesson.level > 0 ? new Words("HEROES/LEVEL").With("1", $"{lesson.level}") : none;
        changesList.Active = lesson.changes.Count > 0;
        changes.Show(lesson.changes.Index(), static change => change.Index, static (row, change) => row.Show(change.Item));
        choicesRow.Active = lesson.choices.Count > 0;
        choices.Show(lesson.choices, static one => one.number,
            (token, one) => token.Show(one, one.number == choice, () => choose?.Invoke(one.number)));
        raidersRow.Active = lesson.raiders.Count > 0;
        raidersTitle.words = lesson.raidersTitle;
        raiders.Show(lesson.raiders, static one => one.kind, static (cell, one) =>
        {
            cell.picture.Sprite = Pictures.Named(Proto.MonsterInfo.Instance.Find(one.kind)!.Small_Icon);
            cell.count.words = Words.Plain(one.count > 0 ? $"{one.count}" : "");
            ((RectTransform)cell.Transform).SizeDelta = new(one.count > 0 ? raider + 8 + cell.count.PreferredWidth : raider, raider);
        });
        offer.button.Object.Active = lesson.price is not null;
        offer.words.words = lesson.action;
        film.Active = lesson.film > 0;
        thing = lesson.thing;
        find.Active = Proto.ItemInfo.Instance.Find(thing) is { GetPath.Count: > 0 };
        offer.Show(owned, lesson.price, isOpen: lesson.obstacle is null, lesson.discount);
        closed.Active = lesson.obstacle is not null;
        reason.words = lesson.obstacle ?? Missing(owned, lesson) ?? lesson.hint ?? none;
    }

    /// <summary>Says how much the player lacks.</summary>
    static Words? Missing(Func<Thing, double> owned, Lesson lesson)
    {
        if (lesson.price?.FirstOrDefault(thing => owned(thing) < thing.count) is not { count: > 0 } thing) return null;
        return new Words("HEROES/MISSING").With("NAME", (Words)(ShowResData.Create(thing).name ?? ""))
            .With("COUNT", $"{thing.count - (long)owned(thing)}");
    }
}
