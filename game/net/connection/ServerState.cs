namespace Varnhold.Skerrywar;

/// <summary>How far the game has come in connecting to its server.</summary>
public enum ServerState
{
    SERVER_STATE_NOT_HAVE_CONNECT_INFO,
    SERVER_STATE_GETTING_CONNECT_INFO,
    SERVER_STATE_HAVE_CONNECT_INFO,
    SERVER_STATE_NOT_CONNECT,
    SERVER_STATE_CONNECTING,

    /// <summary>The next address will be tried.</summary>
    SERVER_STATE_CONNECTRETRY,

    SERVER_STATE_CONNECT_SUCCESS,

    /// <summary>The server decides whether to let the player in.</summary>
    SERVER_STATE_LOGIN,

    /// <summary>Commands can be sent.</summary>
    SERVER_CONNECTED,

    SERVER_CONNECT_FAIL,
}
