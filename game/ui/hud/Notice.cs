namespace Varnhold.Skerrywar.UI;

/// <summary>A line that somebody has shown over the island, for as long as it is there. Then its place may hold another one, which is not his.</summary>
public sealed class Notice(IslandUINotification shown)
{
    readonly int use = shown.useCount;

    bool IsThere => shown.useCount == use;

    /// <summary>Empty when it has gone.</summary>
    public string Term => IsThere ? shown.Term : "";

    public void Close()
    {
        if (IsThere) shown.Close();
    }

    /// <summary>Fills a gap in the text.</summary>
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
