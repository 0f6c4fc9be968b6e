namespace Qel.UISystem;

/// <summary>A screen of which there is one. Everybody opens it by its type: <c>ShipNameMenu.instance.OpenMenu()</c>.</summary>
/// <example>A whole screen is one file: what it looks like, and below that what it does. The scene "Interface" lists it.
/// <code>
/// public sealed class ShipNameMenu : UIScreen&lt;ShipNameMenu&gt;
/// {
///     public static SceneObject Build()
///     {
///         var menu = new ShipNameMenu();
///         return Screens.Dialog("Ship name", menu, new(800, 420),
///             new("Title", Place.AcrossTop(60, 60, 90)) { Lettering.Name("SHIP/NAME", Lettering.question) },
///             Controls.Button("Keep", Place.AtBottom(60, 60, 320, 96), "SHIP/KEEP", menu.CloseMenu, leads: true),
///             Controls.Button("Change", Place.AtBottomRight(60, 60, 320, 96), "SHIP/CHANGE", menu.Change));
///     }
///
///     void Change() => CloseMenu();
/// }
/// </code></example>
public abstract class UIScreen<T> : UIScreen where T : UIScreen<T>
{
    static T? known;

    /// <summary>The screen that the scene holds.</summary>
    public static T instance => known.Alive() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} in the scene yet");

    public static bool hasInstance => known.IsAlive();

    /// <summary>Screens that override it call it too.</summary>
    public override void OnGameAwake()
    {
        known = (T)this;
        base.OnGameAwake();
    }
}
