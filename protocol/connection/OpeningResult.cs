namespace Varnhold.Skerrywar.Protocol;

/// <summary>How it went to open the server inside the game, which keeps what its player has.</summary>
public enum OpeningResult
{
    Success,

    /// <summary>The file with the player was broken and there was no copy, so he is new.</summary>
    BegunAnew,

    /// <summary>The file with the player was broken or lost, and an older copy has taken its place.</summary>
    Restored,

    /// <summary>Another game has the file.</summary>
    InUse,

    /// <summary>The folder or the disk takes nothing.</summary>
    NotWritable,

    /// <summary>A newer game has written the file.</summary>
    TooNew,

    /// <summary>Something else, of which the log tells.</summary>
    Failed,
}
