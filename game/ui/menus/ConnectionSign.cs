namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Tells in a corner that the game connects anew. It takes no input: battles go on without the server, and who waits for an answer has the
/// sign of <see cref="LoadingScreen"/>.
/// </summary>
public sealed class ConnectionSign : Component
{
    const float size = 84;

    /// <summary>Most breaks are over sooner, and need not be told.</summary>
    const float patience = 1;

    UIVisibilityScaleFade visibility = null!;
    SFSManager? server;
    float lostFor;

    public static SceneObject Build()
    {
        var sign = new ConnectionSign { visibility = new() };
        return new("Connection", Place.All())
        {
            sign,
            new SceneObject("Sign", Place.AtBottom(48, 40, size, size))
            {
                sign.visibility, new CanvasGroup(), Panels.Badge(),
                LoadingSpinner.Build(Place.InMiddle(size - 14, size - 14), isSilent: true),
            },
        };
    }

    protected override void OnStart() => visibility.SetVisible(false, instant: true);

    protected override void OnUpdate()
    {
        server ??= SFSManager.Instance;
        lostFor = server is { connection.IsConnectingAnew: true } ? lostFor + Time.RealDelta : 0;
        if (visibility.visible != lostFor > patience) visibility.SetVisible(lostFor > patience, instant: false);
    }
}
