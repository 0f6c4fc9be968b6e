namespace Varnhold.Skerrywar;

/// <summary>How far the update of the game's data is.</summary>
public enum VersionState
{
    /// <summary>It could not go on, for a reason that <see cref="VersionError"/> gives.</summary>
    ERROR = -1,

    INIT = 0,
    INIT_WAIT = 1,

    /// <summary>Finds out which files lie on this computer already, since they came with the game or with an earlier release.</summary>
    RELEASE_INTERNAL_RES = 2,

    /// <summary>Takes them over.</summary>
    RELEASE_INTERNAL_RES_LOOP = 4,

    GET_REMOTE_VERSION = 5,

    /// <summary>The server's data needs a newer game.</summary>
    BIG_VERSION_UPDATE = 6,

    /// <summary>The server has older data than this computer: it is being updated itself.</summary>
    WAIT_SERVER_UPDATE = 7,

    GET_REMOTE_VERSION_DETAIL = 8,
    DOWNLOAD_NECESSARY = 9,
    DOWNLOAD_NECESSARY_LOOP = 10,

    /// <summary>The new data is there, but this run has begun with the old one.</summary>
    RESTART_APP = 11,

    UPDATE_FINISH = 12,

    /// <summary>The player is at sea, and what he can do without for now still comes.</summary>
    DOWNLOAD_FILE_FROM_GAME_LOOP = 13,
}
