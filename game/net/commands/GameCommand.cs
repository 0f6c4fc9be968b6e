using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>One thing that the game asks its server for. A command is made, sent, and ends once: with a reply or with a failure.</summary>
public abstract class GameCommand
{
    /// <summary>The code of errors that the server did not foresee. The others have a text in <see cref="ErrorCodeInfo"/>.</summary>
    const int unexpected = 5002;

    static int nextSeqId = 1;

    int loadingId;

    /// <summary>Called when the command fails: with the server's reason, or with none if there was no usable reply.</summary>
    public Action<Error?>? onFailure;

    public string name { get; }

    /// <summary>
    /// The message to the server. It is the same each time that the command is sent, so that the server sees when it has answered it
    /// before.
    /// </summary>
    public Request request { get; }

    public int seqId => request.SeqId;

    /// <summary>Since when the command waits for its reply, on the <see cref="NetClock"/>.</summary>
    public double sendTime { get; private set; }

    /// <summary>Whether the player has to wait for the reply, and sees that.</summary>
    public bool showLoading { get; set; }

    /// <summary>Seconds after which the player is shown that the game waits.</summary>
    public float loadingDelay { get; }

    /// <summary>How often the command may still be sent again.</summary>
    public int resendBudget { get; private set; }

    protected GameCommand(string name, IMessage? param = null, bool showLoading = true, float loadingDelay = 0.4f, int resendBudget = 3)
    {
        (this.name, this.showLoading, this.loadingDelay, this.resendBudget) = (name, showLoading, loadingDelay, resendBudget);
        request = new() { SeqId = nextSeqId++, Param = param is null ? null : Any.Pack(param) };
    }

    public void Send()
    {
        WaitAnew();
        if (showLoading) loadingId = LoadingManager.Instance.PushRequest(LoadingReason.MSG, loadingDelay);
        CommandManager.Instance.Send(this);
    }

    internal void WaitAnew() => sendTime = NetClock.Now;

    internal void Resend()
    {
        WaitAnew();
        resendBudget--;
        CommandManager.Instance.Send(this);
    }

    internal void HandleSuccess(Response reply)
    {
        HideLoading();
        try { OnReply(reply.Detail ?? new()); }
        catch (Exception e)
        {
            LoggerHelper.Except(e, $"The reply to {name} can't be used");
            ApologiseForNetwork();
            onFailure?.Invoke(null);
        }
    }

    internal void HandleFailure(Response reply)
    {
        HideLoading();
        var error = reply.Detail is not null && reply.Detail.TryUnpack(out Error reason) ? reason : null;
        OnError(error);
        onFailure?.Invoke(error);
    }

    /// <summary>Ends the command because there was no reply in time, or no way to ask for one.</summary>
    internal void TimeOut()
    {
        LoggerHelper.Error($"Command {name} Time Out.", isShowStack: false);
        HideLoading();
        ApologiseForNetwork();
        onFailure?.Invoke(null);
    }

    /// <summary>Tells a player who has waited that nothing came of it.</summary>
    void ApologiseForNetwork()
    {
        if (showLoading) LoginHub.ShowTipText?.Invoke(LocalizationHelpers.Translate("Error/TIPS/Network"));
    }

    internal void HideLoading()
    {
        if (loadingId > 0) LoadingManager.Instance.RemoveRequest(loadingId);
        loadingId = 0;
    }

    /// <summary>Called when the server has done what it was asked for.</summary>
    protected virtual void OnReply(Any detail) { }

    /// <summary>Called when the server has refused. The player is told why.</summary>
    protected virtual void OnError(Error? error)
    {
        if (error is null) return;
        if (error.Code == unexpected) LoggerHelper.Error($"Server Unexpected Error {error.Code}", isShowStack: false);
        else if (ErrorCodeInfo.Instance.Find(error.Code) is { } row) LoginHub.ShowTipText?.Invoke(LocalizationHelpers.Translate(row.Key));
        else LoggerHelper.Error($"Unknown Command Error {error.Code}", isShowStack: false);
    }
}
