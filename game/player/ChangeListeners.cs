namespace Varnhold.Skerrywar;

/// <param name="value">The present value; for some kinds of change it is something else.</param>
/// <param name="extra">The value before, where that is known.</param>
public delegate void ChangeHandler<TSender, TKind>(TSender sender, TKind kind, object? value, object? extra);

/// <summary>The listeners to changes of a record: to one kind of change, or to all.</summary>
/// <remarks>
/// For who has to know what exactly has changed. A screen only has to be right: it is a <c>PlayerScreen</c>, which shows the
/// record anew when <see cref="ServerBook.changes"/> has grown.
/// </remarks>
/// <param name="record">Name of the record in the log.</param>
public sealed class ChangeListeners<TSender, TKind>(string record) where TKind : struct, Enum
{
    readonly Dictionary<TKind, ChangeHandler<TSender, TKind>> byKind = [];

    /// <summary>Heard for every change, after the listeners to its kind.</summary>
    public event ChangeHandler<TSender, TKind>? all;

    public void Add(TKind kind, ChangeHandler<TSender, TKind>? handler)
    {
        if (handler is null) LoggerHelper.Error($"Regist {record} Data Changed with Null call back");
        else byKind[kind] = byKind.GetValueOrDefault(kind) + handler;
    }

    /// <summary>Removes a handler. If it was added more than once, the last one goes.</summary>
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
