using System.Globalization;

namespace Engine;

/// <summary>
/// One line that the player can write in. It draws caret and selection itself; the <see cref="Text"/> with the letters hangs below it.
/// </summary>
/// <remarks>A long line slides along; a <see cref="RectMask"/> on the field cuts what sticks out.</remarks>
public sealed class InputField : Graphic, IPointerDown, IDrag
{
    const float caretWidth = 3, underline = 2, blinkSeconds = 0.5f;

    static InputField? focused;

    string composing = "";
    int composingCaret, caret, anchor;
    bool isCaretLit;
    double touchedAt;

    /// <summary>The letters that are written. Has the size of the field and does not wrap.</summary>
    public Text Text { get; set; } = null!;

    /// <summary>A text that shows while nothing is written.</summary>
    public Text? Placeholder { get; set; }

    public Colour SelectionColour { get; set; } = Colour.Hex("ffd27a8c");

    /// <summary>The most characters it takes.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>The text has changed, whoever changed it.</summary>
    public BoundEvent<string> Changed { get; set; } = new();

    /// <summary>The player has pressed the enter key.</summary>
    public BoundEvent<string> Submitted { get; set; } = new();

    /// <summary>Asked first about each keystroke. True: it has a meaning of its own, and the field leaves it alone.</summary>
    public Func<Keystroke, bool>? Shortcuts { get; set; }

    public bool IsFocused => focused == this;

    public string Value
    {
        get;
        set
        {
            value = Cut(OneLine(value ?? ""), Limit);
            if (field == value) return;
            field = value;
            (caret, anchor) = (Math.Min(caret, value.Length), Math.Min(anchor, value.Length));
            Show();
            Changed.Invoke(value);
        }
    } = "";

    /// <summary>The place where the next character goes.</summary>
    public int Caret => caret;

    /// <summary>The selected characters, from the first to before the last.</summary>
    public (int Start, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    string SelectedText => Value[Selection.Start..Selection.End];

    /// <summary>Gives the keyboard to the field, with everything selected.</summary>
    public void Focus()
    {
        if (IsFocused) return;
        focused?.Leave();
        focused = this;
        Span<Vector3> corners = stackalloc Vector3[4];
        RectTransform.GetWorldCorners(corners);
        Typing.Start(Rect.Between(corners[0].XY(), corners[2].XY()));
        Select(0, Value.Length);
    }

    /// <summary>Gives the keyboard back to the game.</summary>
    public void Leave()
    {
        if (!IsFocused) return;
        focused = null;
        Typing.Stop();
        composing = "";
        Show();
    }

    public void Select(int from, int to)
    {
        (anchor, caret) = (Math.Clamp(from, 0, Value.Length), Math.Clamp(to, 0, Value.Length));
        Show();
    }

    /// <summary>Writes in place of what is selected, as far as the limit allows.</summary>
    public void Insert(string characters)
    {
        var (start, end) = Selection;
        var added = Cut(OneLine(characters), Limit - Value.Length + end - start);
        Replace(start, end, added);
    }

    /// <summary>Erases the selected text; if there is none, the character before or after the caret, or all up to the next word.</summary>
    public void Erase(bool forward, bool word = false)
    {
        var (start, end) = Selection;
        if (start == end) (start, end) = forward ? (caret, Next(caret, word)) : (Previous(caret, word), caret);
        Replace(start, end, "");
    }

    void Replace(int start, int end, string characters)
    {
        caret = anchor = start + characters.Length;
        var before = Value;
        Value = string.Concat(before.AsSpan(0, start), characters, before.AsSpan(end));
        Show();
    }

    /// <summary>Does what the player meant by a keystroke.</summary>
    public void Take(Keystroke stroke)
    {
        if (Shortcuts?.Invoke(stroke) == true) return;
        var isSelecting = (stroke.Modifiers & Modifiers.Shift) != 0;
        var isCommand = (stroke.Modifiers & Modifiers.Control) != 0;
        switch (stroke.Key)
        {
            case Key.None: Insert(stroke.Characters); break;
            case Key.Left or Key.Right:
                var forward = stroke.Key == Key.Right != Text.Layout.RunsLeft;
                var (start, end) = Selection;
                if (start != end && !isSelecting) MoveTo(forward ? end : start, isSelecting);
                else MoveTo(forward ? Next(caret, isCommand) : Previous(caret, isCommand), isSelecting);
                break;
            case Key.Home or Key.Up: MoveTo(0, isSelecting); break;
            case Key.End or Key.Down: MoveTo(Value.Length, isSelecting); break;
            case Key.Backspace: Erase(forward: false, isCommand); break;
            case Key.Delete: Erase(forward: true, isCommand); break;
            case Key.A when isCommand: Select(0, Value.Length); break;
            case Key.C when isCommand: Copy(); break;
            case Key.X when isCommand && Copy(): Insert(""); break;
            case Key.V when isCommand: Insert(Clipboard.Text); break;
            case Key.Escape: Leave(); break;
            case Key.Enter or Key.KeypadEnter:
                Leave();
                Submitted.Invoke(Value);
                break;
        }
    }

    bool Copy()
    {
        if (caret == anchor) return false;
        Clipboard.Text = SelectedText;
        return true;
    }

    void MoveTo(int index, bool isSelecting) => Select(isSelecting ? anchor : index, index);

    int Next(int index, bool word) => Stops(word).Where(s => s > index).DefaultIfEmpty(Value.Length).First();

    int Previous(int index, bool word) => Stops(word).Where(s => s < index).DefaultIfEmpty(0).Last();

    /// <summary>
    /// The places where the caret stops: between characters with all their marks, or where words begin, which is where lines may begin.
    /// </summary>
    IEnumerable<int> Stops(bool word)
    {
        if (!word) return StringInfo.ParseCombiningCharacters(Value);
        var breaks = new Break[Value.Length];
        LineBreaks.Find(Value, breaks);
        return Enumerable.Range(0, breaks.Length).Where(i => breaks[i] == Break.Allowed);
    }

    static string OneLine(string value) => string.Concat(value.Where(c => !char.IsControl(c)));

    /// <summary>Shortened without tearing a character from its marks.</summary>
    static string Cut(string value, int length)
    {
        if (value.Length <= length) return value;
        var end = 0;
        while (StringInfo.GetNextTextElementLength(value, end) is var next && end + next <= length) end += next;
        return value[..end];
    }

    protected override void OnStart() => Show();

    protected override void OnDisable() => Leave();

    protected override void OnUpdate()
    {
        if (!IsFocused) return;
        for (var i = 0; i < Controllers.Pointers.Count; i++)
        {
            var pointer = Controllers.Pointers[i];
            if (pointer.Pressed == PointerButtons.None || RectTransform.ContainsScreenPoint(pointer.Position)) continue;
            Leave();
            return;
        }
        for (var i = 0; IsFocused && i < Typing.Strokes.Count; i++) Take(Typing.Strokes[i]);
        if (IsFocused && (composing != Typing.Composing || composingCaret != Typing.ComposingCaret))
        {
            (composing, composingCaret) = (Typing.Composing, Typing.ComposingCaret);
            Show();
        }
        if (ShowsCaret != isCaretLit) MarkVerticesDirty();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !CanvasGroup.IsInteractable(Object)) return;
        Focus();
        var index = IndexAt(e.Position);
        Select(index, index);
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (IsFocused && e.Button == PointerButton.Left) Select(anchor, IndexAt(e.Position));
    }

    int IndexAt(Vector2 screenPoint) => Math.Min(Text.Layout.CaretAt(Text.RectTransform.ScreenToLocal(screenPoint).X), Value.Length);

    bool ShowsCaret => IsFocused && (Time.RealNow - touchedAt) % (2 * blinkSeconds) < blinkSeconds;

    int ShownCaret => caret + (composing.Length > 0 ? composingCaret : 0);

    /// <summary>
    /// Brings the letters up to date, with what is being composed among them, and slides them so that the caret is in the field.
    /// </summary>
    void Show()
    {
        if (Text is null) return;
        touchedAt = Time.RealNow;
        Text.Value = composing.Length == 0 ? Value : Value.Insert(caret, composing);
        Text.Alignment = Text.Layout.RunsLeft ? TextAlignment.MiddleRight : TextAlignment.MiddleLeft;
        if (Placeholder is not null) Placeholder.Object.Active = Text.Value.Length == 0;
        var place = Text.RectTransform;
        var room = RectTransform.Size.X - caretWidth;
        var shift = place.AnchoredPosition.X;
        var at = InField(Text.Layout.CaretRect(ShownCaret)).X - RectTransform.Rect.X - shift;
        shift = Text.PreferredWidth <= room ? 0 : Math.Clamp(shift, -at, room - at);
        place.AnchoredPosition = new(shift, place.AnchoredPosition.Y);
        MarkVerticesDirty();
    }

    protected override void Fill(Mesh mesh)
    {
        isCaretLit = ShowsCaret;
        if (composing.Length > 0) Mark(mesh, caret, caret + composing.Length, underline, Colour);
        else if (IsFocused) Mark(mesh, Selection.Start, Selection.End, Text.LineHeight * Text.ShownSize, SelectionColour);
        if (isCaretLit) Add(mesh, CaretPlace, Colour);
    }

    /// <summary>The caret as it is drawn, never beyond the edge of the field.</summary>
    internal Rect CaretPlace
    {
        get
        {
            var (line, room) = (InField(Text.Layout.CaretRect(ShownCaret)), RectTransform.Rect);
            return line with { X = Math.Clamp(line.X, room.X, room.Max.X - caretWidth), Width = caretWidth };
        }
    }

    /// <summary>Where a part of the text lies in the field. A mirrored menu turns its words back, but not what the field draws.</summary>
    Rect InField(Rect part)
    {
        var (at, isTurned) = (Text.Transform.LocalPosition, Text.Transform.LocalScale.X < 0);
        return part with { X = at.X + (isTurned ? -part.Max.X : part.X), Y = at.Y + part.Y };
    }

    void Mark(Mesh mesh, int start, int end, float height, Colour colour)
    {
        for (var i = start; i < end; i++)
            if (Text.Layout.Letters[i].IsFirst) Add(mesh, InField(Text.CharacterRect(i)) with { Height = height }, colour);
    }

    void Add(Mesh mesh, Rect area, Colour colour) => mesh.AddRectangle(area.Overlap(RectTransform.Rect), new(0, 0, 1, 1), colour);
}
