namespace Varnhold.Skerrywar.UI;

/// <summary>Puts small pictures into a text where it has their signs: "Opens with 12 &lt;3&gt;" shows a star.</summary>
public sealed class SymbolText : Component
{
    static readonly (string tag, string picture)[] symbolTags = [("<3>", "star"), ("<4>", "star-open")];

    Label label = null!;

    public string Text { get; private set; } = "";

    public void Bind(Label label)
    {
        this.label = label;
        label.Pictures = [.. symbolTags.Select(static s => Pictures.Named(s.picture)!)];
    }

    /// <param name="text">The text, in the player's language.</param>
    public void SetText(string? text)
    {
        Text = text ?? "";
        var shown = Text;
        foreach (var (tag, picture) in symbolTags) shown = shown.Replace(tag, $"<{picture}>");
        label.words = Words.Plain(shown);
    }

    /// <summary>Where a sign's picture is, for things that fly there; the text's own place if it doesn't have the sign.</summary>
    public Vector3 GetTagWorldPosition(string tag)
    {
        var picture = Array.Find(symbolTags, s => s.tag == tag).picture;
        return GetCharacterWorldPosition(picture is null ? -1 : label.Value.IndexOf($"<{picture}>"));
    }

    public Vector3 GetCharacterWorldPosition(int index) => index >= 0 && index < label.Value.Length
        ? label.Transform.TransformPoint(label.CharacterRect(index).Centre.WithZ()) : label.Transform.Position;
}
