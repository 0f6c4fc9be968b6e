namespace Varnhold.Skerrywar;

/// <summary>Scenes that are loaded beside the running one.</summary>
public static class ExtraSceneManagement
{
    /// <summary>Loads a scene beside the others. Null if it is there or on its way.</summary>
    public static SceneLoad? LoadIfAbsent(string name) => Scenes.Find(name) is null ? Scenes.Load(name) : null;

    /// <summary>The first T on a topmost object of a scene that is there.</summary>
    public static T? FindInScene<T>(string name) where T : class =>
        Scenes.Find(name)?.Roots.Select(r => r.Get<T>()).FirstOrDefault(t => t is not null);
}
