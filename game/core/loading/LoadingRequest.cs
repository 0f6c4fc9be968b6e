namespace Varnhold.Skerrywar;

/// <summary>One thing that the player waits for.</summary>
public sealed record LoadingRequest(int id, LoadingReason reason, object[] args)
{
    /// <summary>Whether the player sees nothing of the wait, since he can go on meanwhile.</summary>
    public bool isQuiet => reason is LoadingReason.SERVER_INFO or LoadingReason.SDK_PROGRESS;
}
