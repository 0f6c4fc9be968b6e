namespace Varnhold.Net;

/// <summary>Finds the handler for each message that the server sends without being asked.</summary>
public sealed class PushManager(params PushHandler[] all) : Singleton<PushManager>
{
    readonly Dictionary<string, PushHandler> handlers = all.ToDictionary(static handler => handler.PushName);

    PushManager() : this([]) { }    // for copies

    public bool IsPush(string name) => handlers.ContainsKey(name);

    /// <returns>False if the message is an answer.</returns>
    public bool Dispatch(string name, ReadOnlyMemory<byte> bytes)
    {
        if (!handlers.TryGetValue(name, out var handler)) return false;
        handler.Handle(bytes);
        return true;
    }
}
