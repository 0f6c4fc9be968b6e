namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The sign on a button that shows a film, for which its words make room. Who has a card that saves him from films doesn't see it.
/// </summary>
public sealed class FilmMark : Component
{
    const float size = 48, side = 26, gap = 12;

    /// <summary>Distance of the words from both ends while there is no sign.</summary>
    const float usualSide = 48;

    Image picture = null!;
    RectTransform words = null!;

    /// <summary>Whether the button shows a film now. Some also do it for nothing.</summary>
    public bool isFilm = true;

    public static void AddTo(SceneObject button)
    {
        var content = button.Child("Face/Content")!;
        var mark = Marks.Mark(RectTransform.At(new(0, 0.5f), new(size), new(side, 0)), "film");
        mark.Add(new FilmMark { picture = mark.Get<Image>()!, words = (RectTransform)content.Child("Words")!.Transform });
        content.Add(mark);
    }

    protected override void OnEnable() => Show();

    protected override void OnUpdate() => Show();

    void Show()
    {
        var isSeen = isFilm && !PrivilegeManager.HasPrivilege(Proto.PrivilegeKind.SkipAD);
        picture.Enabled = isSeen;
        (words.OffsetMin, words.OffsetMax) =
            isSeen ? (new(side + size + gap, 0), new(-side - 10, 0)) : (new Vector2(usualSide, 0), new Vector2(-usualSide, 0));
    }
}
