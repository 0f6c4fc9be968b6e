namespace Varnhold.Skerrywar;

/// <summary>What the player waits for.</summary>
public enum LoadingReason
{
    /// <summary>The server's reply to a command. Its argument is the seconds after which the player is shown that he waits.</summary>
    MSG = 1,
    CHANGE_SCENE = 2,
    CONNECT_SERVER = 3,
    JOIN_GAME = 4,

    /// <summary>A window that opens. Its first argument tells it from others.</summary>
    OPEN_WND = 5,
    SERVER_INFO = 6,
    GUILDBATTLE_RESLOAD = 10,
    POST_INIT_DATA = 12,
    SDK_PROGRESS = 13,
    LOAD_AD = 14,
    WAIT_AD_AWARD = 15,
    PAYMENT = 16,
}
