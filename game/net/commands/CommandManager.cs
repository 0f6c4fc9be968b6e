using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Net;

/// <summary>Knows every command that has no reply yet, and sends those again that a lost connection may have swallowed.</summary>
public sealed class CommandManager : Singleton<CommandManager>
{
    const double replySeconds = 60;

    /// <summary>Between two frames that lie so many seconds apart, the device has slept and could hear no reply.</summary>
    const double nap = 30;

    readonly SortedList<int, GameCommand> pending = [];
    readonly List<ResendEntry> resendQueue = [];
    double lastFrame;

    public bool IsPending(int seqId) => pending.ContainsKey(seqId);

    /// <summary>Whether a command that was sent has not ended yet, be it that it waits for its reply or for a connection.</summary>
    public bool IsUnderWay(GameCommand command) => IsPending(command.seqId) || IsQueued(command);

    /// <summary>Hands a command to the connection, or lets it wait for one.</summary>
    public void Send(GameCommand command)
    {
        if (SFSManager.Instance.Send(command.name, command.request))
        {
            LoggerHelper.Info($"<color=green>Send</color> msg,cmd: <color=green>{command.name}</color>");
            pending[command.seqId] = command;
            Unqueue(command);
        }
        else if (command.resendBudget > 0) Queue(command);
        else if (!IsQueued(command)) command.TimeOut();
    }

    bool IsQueued(GameCommand command) => resendQueue.Exists(entry => entry.command == command);

    void Queue(GameCommand command)
    {
        if (!IsQueued(command)) resendQueue.Add(new(command));
    }

    void Unqueue(GameCommand command) => resendQueue.RemoveAll(entry => entry.command == command);

    /// <returns>Whether a command has waited for the reply.</returns>
    public bool OnResponse(string name, Response reply)
    {
        if (!pending.Values.Any(command => command.name == name))
        {
            LoggerHelper.Warning($"Find No Command Name is \"{name}\" Exist, maybe Time out.");
            return false;
        }
        if (!pending.Remove(reply.SeqId, out var answered))
        {
            LoggerHelper.Info($"Find No Command sequeId is {reply.SeqId} Exist, maybe Time out.");
            return false;
        }
        Unqueue(answered);
        if (reply.Status) answered.HandleSuccess(reply);
        else answered.HandleFailure(reply);
        return true;
    }

    /// <summary>
    /// Marks all open commands to be sent again. Called when the connection is lost, and with it perhaps some commands or their replies.
    /// Who waits for one goes on seeing that he waits.
    /// </summary>
    public void QueueAllForResend()
    {
        foreach (var command in pending.Values)
        {
            if (command.resendBudget > 0) Queue(command);
        }
    }

    /// <summary>
    /// Ends all open commands. To be called before the player signs in anew: the server forgets their numbers then, and would do them a
    /// second time. What became of them shows in all that it tells after the sign-in.
    /// </summary>
    public void EndAll()
    {
        var open = Open().ToList();
        pending.Clear();
        resendQueue.Clear();
        foreach (var command in open) command.TimeOut();
    }

    IEnumerable<GameCommand> Open() => pending.Values.Concat(resendQueue.Select(static entry => entry.command)).Distinct();

    /// <summary>Sends commands again that wait for that. Only while the player is logged in.</summary>
    public void ProcessResends()
    {
        foreach (var entry in resendQueue.ToArray())
        {
            var command = entry.command;
            if (command.resendBudget > 0) entry.TryResend();
            else
            {
                LoggerHelper.Error(
                    $"Try to send command name: {command.name} , Failure {command.resendBudget} times later ", isShowStack: false);
                Unqueue(command);
                if (!IsPending(command.seqId)) command.TimeOut();
            }
        }
    }

    protected override void OnUpdate()
    {
        if (NetClock.Now - lastFrame > nap)
            foreach (var command in Open()) command.WaitAnew();
        lastFrame = NetClock.Now;
        if (resendQueue.Count > 0 && SFSManager.Instance.State == ServerState.SERVER_CONNECTED) ProcessResends();
        if (pending.Count + resendQueue.Count > 0) EndLateOnes();
    }

    /// <summary>Ends commands whose reply is late, with or without a connection.</summary>
    void EndLateOnes()
    {
        var oldest = NetClock.Now - replySeconds;
        while (SentBefore(oldest) is { } late)
        {
            pending.Remove(late.seqId);
            Unqueue(late);
            late.TimeOut();
        }
    }

    GameCommand? SentBefore(double time)
    {
        for (var i = 0; i < pending.Count; i++)
            if (pending.GetValueAtIndex(i) is var command && command.sendTime < time) return command;
        foreach (var entry in resendQueue)
            if (entry.command.sendTime < time) return entry.command;
        return null;
    }
}
