namespace Varnhold.Skerrywar;

/// <summary>One thing that the player waits for.</summary>
public sealed record LoadingRequest(int id, LoadingReason reason, object[] args)
{
    /// <summary>Whether the player sees nothing of the wait. Signing in goes on behind the title, and keeps nobody from anything.</summary>
    public bool isQuiet => reason is LoadingReason.CONNECT_SERVER or LoadingReason.JOIN_GAME
        or LoadingReason.SERVER_INFO or LoadingReason.SDK_PROGRESS or LoadingReason.POST_INIT_DATA;
}
