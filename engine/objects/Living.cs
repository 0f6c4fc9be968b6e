namespace Engine;

/// <summary>Asks references for what is still there.</summary>
public static class Living
{
    /// <summary>The thing, or null once it is destroyed. Also for things known by an interface only.</summary>
    public static T? Alive<T>(this T? thing) where T : class => thing switch
    {
        Component { IsDestroyed: true } or SceneObject { IsDestroyed: true } => null,
        _ => thing,
    };

    public static bool IsAlive([NotNullWhen(true)] this object? thing) => thing.Alive() is not null;
}
