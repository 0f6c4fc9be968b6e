namespace Varnhold.Skerrywar;

/// <param name="value">What it is now; what else it may be is up to the kind.</param>
/// <param name="extra">What it was, where that is known.</param>
public delegate void ChangeHandler<TSender, TKind>(TSender sender, TKind kind, object? value, object? extra);

/// <summary>Who wants to hear when something of a record changes: of one kind of change, or of all.</summary>
/// <param name="record">What the log calls the record.</param>
public sealed class ChangeListeners<TSender, TKind>(string record) where TKind : struct, Enum
{
    readonly Dictionary<TKind, ChangeHandler<TSender, TKind>> byKind = [];

    /// <summary>Called for every change, after those who wait for its kind.</summary>
    public event ChangeHandler<TSender, TKind>? all;

    public void Add(TKind kind, ChangeHandler<TSender, TKind>? handler)
    {
        if (handler is null) LoggerHelper.Error($"Regist {record} Data Changed with Null call back");
        else byKind[kind] = byKind.GetValueOrDefault(kind) + handler;
    }

    /// <summary>Takes away the handler that was added last, if it was added more than once.</summary>
    public void Remove(TKind kind, ChangeHandler<TSender, TKind>? handler)
    {
        if (handler is null) LoggerHelper.Error($"Unregist {record} Data Changed with Null call back");
        else if (!byKind.TryGetValue(kind, out var handlers))
            LoggerHelper.Warning($"Try Unregist {record} Data Changed but no Registed call back with Attr {kind}");
        else if (handlers - handler is { } left) byKind[kind] = left;
        else byKind.Remove(kind);
    }

    public void Notify(TSender sender, TKind kind, object? value, object? extra)
    {
        byKind.GetValueOrDefault(kind)?.Invoke(sender, kind, value, extra);
        all?.Invoke(sender, kind, value, extra);
    }
}
