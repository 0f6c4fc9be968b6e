namespace Varnhold.Net;

/// <summary>Knows who takes what the server says without being asked.</summary>
public sealed class PushManager : Singleton<PushManager>
{
    readonly Dictionary<string, PushHandler> handlers = new PushHandler[]
    {
        new InitPushHandler(), new MailPushHandler(), new AdvertInfoPushHandler(),
        new RechargeAwardPushHandler(), new CostListPushHandler(), new TaskInfoPushHandler(),
    }.ToDictionary(static handler => handler.PushName);

    public bool IsPush(string name) => handlers.ContainsKey(name);

    /// <returns>False if it is no push.</returns>
    public bool Dispatch(string name, ReadOnlyMemory<byte> bytes)
    {
        if (!handlers.TryGetValue(name, out var handler)) return false;
        handler.Handle(bytes);
        return true;
    }
}
