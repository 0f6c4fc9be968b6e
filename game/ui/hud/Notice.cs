namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A notice over the island, as its owner holds it. Once it has gone, its place may show another one, which the owner can't change.
/// </summary>
public sealed class Notice(IslandUINotification shown)
{
    readonly int use = shown.useCount;

    bool IsThere => shown.useCount == use;

    /// <summary>The term that the notice shows; empty when it has gone.</summary>
    public string Term => IsThere ? shown.Term : "";

    public void Close()
    {
        if (IsThere) shown.Close();
    }

    /// <summary>Goes at once, for another notice that takes this one's place.</summary>
    public void GiveWay()
    {
        if (IsThere) shown.GiveWay();
    }

    /// <summary>Fills a gap in the notice's text.</summary>
    public Notice SetParameter(string name, string value)
    {
        if (IsThere) shown.SetParameter(name, value);
        return this;
    }

    public void FlashHighlight(Colour colour)
    {
        if (IsThere) shown.FlashHighlight(colour);
    }
}
