namespace Varnhold.Skerrywar;

public sealed partial class PlayerData
{
    readonly ChangeListeners<PlayerData, PlayerChangeKind> listeners = new("Connector");

    /// <summary>Calls the handler whenever something of this kind has changed, right after it has.</summary>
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

    /// <summary>Something has changed that screens may show.</summary>
    public void NotifyChanged(PlayerChangeKind kind, object? value, object? extra) => listeners.Notify(this, kind, value, extra);
}
