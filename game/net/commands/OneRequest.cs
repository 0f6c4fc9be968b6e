namespace Varnhold.Net;

/// <summary>Sends one command at a time: whoever presses again while the server thinks about the first one changes nothing.</summary>
public sealed class OneRequest
{
    GameCommand? last;

    public bool isUnderWay => last is not null && CommandManager.Instance.IsUnderWay(last);

    public void Send(GameCommand command)
    {
        if (isUnderWay) return;
        last = command;
        command.Send();
    }
}
