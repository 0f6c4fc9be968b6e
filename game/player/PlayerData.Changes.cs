namespace Varnhold.Skerrywar;

public sealed partial class PlayerData
{
    readonly ChangeListeners<PlayerData, PlayerChangeKind> listeners = new("Connector");

    /// <summary>Lets a handler hear of each change of one kind, right after it.</summary>
    public void AddKindListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind>? handler)
    {
        if (kind == PlayerChangeKind.ConnectorId) LoggerHelper.Error("Regist Connector Data Id Changed, but Id could Never Changed");
        else listeners.Add(kind, handler);
    }

    public void RemoveKindListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind>? handler)
    {
        if (kind == PlayerChangeKind.ConnectorId) LoggerHelper.Error("Unregist Connector Data Id Changed, but Id could Never Changed");
        else listeners.Remove(kind, handler);
    }

    public void AddChangeListener(ChangeHandler<PlayerData, PlayerChangeKind> handler) => listeners.all += handler;

    /// <summary>Tells listeners of a change that screens may show.</summary>
    public void NotifyChanged(PlayerChangeKind kind, object? value, object? extra) => listeners.Notify(this, kind, value, extra);
}
