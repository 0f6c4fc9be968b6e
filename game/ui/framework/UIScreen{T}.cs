namespace Qel.UISystem;

/// <summary>A screen of which there is one. Everybody opens it by its type: <c>ShipNameMenu.instance.OpenMenu()</c>.</summary>
/// <remarks>A whole screen is one file; see <c>docs/screens.md</c>.</remarks>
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
