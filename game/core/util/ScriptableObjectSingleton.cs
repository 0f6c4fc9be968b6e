namespace Varnhold.Skerrywar;

/// <summary>A data asset of which there is one, such as a page of settings. Whoever asks first gets an empty one if none was entered.</summary>
public abstract class ScriptableObjectSingleton<T> : DataAsset where T : ScriptableObjectSingleton<T>, new()
{
    static T? instance;

    public static T Instance => HasInstance ? instance! : instance = Assets.Find<T>() ?? Assets.Enter(new T());

    /// <summary>Whether somebody has asked for it yet.</summary>
    public static bool HasInstance => instance is { IsEntered: true };
}
