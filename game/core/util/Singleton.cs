namespace Varnhold.Skerrywar;

/// <summary>A component of which there is only one, known to everybody by its type.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? instance;

    /// <summary>
    /// The living component that was created last, or one that is still off. Null while there is none; ask <see cref="HasInstance"/> where
    /// that may be.
    /// </summary>
    public static T Instance => instance.IsAlive() ? instance : (instance = Scenes.First<T>() ?? Scenes.First<T>(inactive: true))!;

    public static bool HasInstance => Instance is not null;

    protected override void OnCreate() => instance = (T)this;
}
