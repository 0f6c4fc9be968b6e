using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Takes over all that the player is and has, which the server sends after each sign-in. With the first of these messages the game begins.
/// </summary>
public sealed class InitPushHandler() : PushHandler<Init>("push.init")
{
    protected override void Apply(Init message)
    {
        LoggerHelper.Info("Init Push Success");
        DataManager.Instance.ApplyInit(message);
        LoadingManager.Instance.RemoveRequests(LoadingReason.POST_INIT_DATA);
        LoginHub.gameState = LoginHub.GameState.GAMING;
    }
}
