using System.Reflection;

namespace Varnhold.Skerrywar;

/// <summary>
/// A data asset of which there is only one, such as a page of settings. If none was entered, the first who asks gets an empty one.
/// </summary>
public abstract class ScriptableObjectSingleton<T> : DataAsset where T : ScriptableObjectSingleton<T>, new()
{
    static T? instance;

    public static T Instance => HasInstance ? instance! : instance = Assets.Find<T>() ?? Begin();

    /// <summary>Enters an empty page, and tells developers where it gets filled in.</summary>
    static T Begin()
    {
        if (typeof(T).GetCustomAttribute<SettingsAssetPathAttribute>() is { } page)
            Log.Info($"{typeof(T).Name} begins with nothing in it. {page.folder} fills it in.");
        return Assets.Enter(new T());
    }

    /// <summary>Whether the asset was entered, so that it holds more than defaults.</summary>
    public static bool HasInstance => instance is { IsEntered: true };
}
