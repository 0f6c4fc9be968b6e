namespace Varnhold.Skerrywar.UI;

/// <summary>Finds a screen by its type, if there is only one of that type: <c>SettingsMenu.instance.OpenMenu()</c>.</summary>
/// <remarks>A whole screen is one file; see <c>docs/screens.md</c>.</remarks>
public static class UIScreens
{
    static readonly Dictionary<Type, UIScreen> known = [];

    extension<T>(T) where T : UIScreen
    {
        /// <summary>The screen that the scene holds.</summary>
        public static T instance => Find<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} in the scene yet");

        public static bool hasInstance => Find<T>() is not null;
    }

    /// <summary>Finds a screen by the name of its object, in any letter case.</summary>
    public static UIScreen? Named(string name) =>
        known.Values.FirstOrDefault(screen => screen.Alive() is not null && screen.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    internal static void Register(UIScreen screen) => known[screen.GetType()] = screen;

    static T? Find<T>() where T : UIScreen => (known.GetValueOrDefault(typeof(T)) as T).Alive();
}
