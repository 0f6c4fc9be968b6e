namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The sign on a button that shows a film, for which its words make room. Who has a card that saves him from films doesn't see it.
/// </summary>
public sealed class FilmMark : Component
{
    const float size = 48, side = 26;

    /// <summary>Distance of the words from the ends of the button: beside the sign, behind them, and on both sides without one.</summary>
    const float beside = side + size + 12, behind = side + 10, usual = 48;

    Image picture = null!;
    RectTransform words = null!;

    /// <summary>Whether the button shows a film now. Some also do it for nothing.</summary>
    public bool isFilm = true;

    public static void AddTo(SceneObject button)
    {
        var content = button.Child("Face/Content")!;
        var mark = Marks.Mark(RectTransform.At(new(0, 0.5f), new(size), new(side, 0)), "film");
        var sign = new FilmMark { picture = mark.Get<Image>()!, words = (RectTransform)content.Child("Words")!.Transform };
        mark.Add(sign);
        content.Add(mark);
        sign.Show(true);
    }

    protected override void OnEnable() => OnUpdate();

    protected override void OnUpdate()
    {
        var isSeen = isFilm && !PrivilegeManager.HasPrivilege(Proto.PrivilegeKind.SkipAD);
        if (picture.Enabled != isSeen) Show(isSeen);
    }

    void Show(bool isSeen)
    {
        picture.Enabled = isSeen;
        (words.OffsetMin, words.OffsetMax) = (new(isSeen ? beside : usual, 0), new(isSeen ? -behind : -usual, 0));
    }
}
