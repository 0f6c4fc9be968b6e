namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A hero's trait: its name, from when on he has it, and below that what it does, also while it is still asleep. Where there is no room for
/// that, a press tells it.
/// </summary>
public sealed class TraitRow : Component
{
    const float nameHeight = 50, letters = 30, tallLetters = 34;

    readonly Label m_NormalTitle = Lettering.Plain(default, Lettering.note), m_State = Lettering.Plain(default, letters, Palette.softInk,
        TextAlignment.MiddleRight);
    readonly Label m_NormalDesc = Lettering.Story(default, letters);
    UIClickable press = null!;

    public static TraitRow Make()
    {
        var row = new TraitRow();
        row.m_State.SmallestSize = 24;
        var made = new SceneObject("Trait", new RectTransform())
        {
            row, new ColumnLayout { StretchesWidth = true, Padding = new(0, 0, 0, 8) }, new EmptyGraphic(),
            new SceneObject("Head", new RectTransform { SizeDelta = new(0, nameHeight) })
            {
                new LayoutElement { PreferredSize = new(-1, nameHeight) }, Panels.Divider(Place.AcrossTop(0, 0, 2.5f)),
                new SceneObject("Name", Place.Between(0, 296)) { row.m_NormalTitle },
                new SceneObject("Wakes", Place.AtRight(0, 0, 290, nameHeight)) { row.m_State },
            },
            new SceneObject("Text", new RectTransform()) { row.m_NormalDesc },
        }.Pressable(() => BaseItemManager.Instance.Explain(row.m_NormalTitle, row.m_NormalTitle.words.text, row.m_NormalDesc.words.text));
        row.press = made.Get<UIClickable>()!;
        return row;
    }

    /// <param name="tellsAll">Whether there is room for what the trait does.</param>
    public void Show(Lesson.Trait trait, bool tellsAll = true)
    {
        (m_NormalTitle.words, m_NormalDesc.words, m_State.words) = (trait.name, trait.text, trait.wakes);
        m_NormalDesc.Object.Active = tellsAll && m_NormalDesc.Value.Length > 0;
        press.Enabled = !tellsAll && m_NormalDesc.Value.Length > 0;
    }

    /// <summary>The size of whole sentences on such a card. Tall screens draw all of it smaller.</summary>
    public static float Letters => TallPlace.isNeeded ? tallLetters : letters;

    protected override void OnUpdate() => m_NormalDesc.Size = m_State.Size = Letters;
}
