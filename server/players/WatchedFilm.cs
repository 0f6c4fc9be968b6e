namespace Varnhold.Skerrywar.Server;

/// <summary>A film that can be watched for a gift.</summary>
sealed class WatchedFilm : Kept
{
    public long lastWatched;

    /// <summary>Whether the film was watched, or skipped by right, and is not yet rewarded. Its context says for which island.</summary>
    public bool isOwed;
    public int island;
}
