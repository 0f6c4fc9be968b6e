namespace Varnhold.Skerrywar;

/// <summary>Why the game's data could not be updated.</summary>
public enum VersionError
{
    NOT_ERROR = -1,

    /// <summary>The disk is full or takes nothing.</summary>
    SDCARD_FULL = 0,

    NETWORK_ERROR = 1,

    /// <summary>What came makes no sense.</summary>
    INTERNAL_ERROR = 2,
}
