using System.Collections.Concurrent;

namespace Engine;

/// <summary>The data assets of the game, in the order in which they were entered. Any thread may enter and look for some.</summary>
public static class Assets
{
    static readonly ConcurrentDictionary<(Type, string), DataAsset> byName = [];
    static readonly Lock entering = new();

    /// <summary>Another array after each change, so that nobody's search is disturbed.</summary>
    static volatile DataAsset[] all = [];

    public static T Enter<T>(T asset) where T : DataAsset
    {
        if (!byName.TryAdd((asset.GetType(), asset.Name), asset))
            throw new InvalidOperationException($"There are two data assets {asset.GetType().Name} named \"{asset.Name}\"");
        lock (entering) all = [.. all, asset];
        asset.IsEntered = true;
        asset.OnEntered();
        return asset;
    }

    /// <summary>The asset of a type of which there is only one; the first, if there are several.</summary>
    public static T One<T>() where T : DataAsset => Find<T>() ?? throw new KeyNotFoundException($"There is no data asset {typeof(T).Name}");

    public static T? Find<T>() where T : DataAsset
    {
        foreach (var asset in all)
            if (asset is T found) return found;
        return null;
    }

    public static T? Find<T>(string name) where T : DataAsset
    {
        if (byName.TryGetValue((typeof(T), name), out var exact)) return (T)exact;
        foreach (var asset in all)
            if (asset is T found && found.Name == name) return found;
        return null;
    }

    public static T Named<T>(string name) where T : DataAsset =>
        Find<T>(name) ?? throw new KeyNotFoundException($"There is no data asset {typeof(T).Name} named \"{name}\"");

    public static IEnumerable<T> All<T>() where T : DataAsset => all.OfType<T>();

    /// <summary>Forgets everything, for a new start in the same process.</summary>
    public static void Clear()
    {
        foreach (var asset in all) asset.IsEntered = false;
        all = [];
        byName.Clear();
    }
}
