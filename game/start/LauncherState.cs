namespace Varnhold.Skerrywar;

/// <summary>How far start-up has come.</summary>
public enum LauncherState
{
    EWaitInit = -2,
    EIdle = 0,
    EWaitCfgParser = 2,
    EWaitRemoteConfig = 6,
    EWaitSdk = 8,
    EVersionUpdate = 11,
    EMoudlePreparing = 13,
    ELoggingIn = 15,

    /// <summary>The player has been told what is wrong, and may try again.</summary>
    ELauncherErr = 18,

    EGameRunning = 19,
}
