namespace Varnhold.Skerrywar;

/// <summary>Finds the things that levels know by their names: raiders, ships, plants, hours of the day.</summary>
public static class LevelObjectRegistry
{
    static readonly Dictionary<string, object> things = [];

    /// <summary>Makes a thing known by its name, in place of any other with that name.</summary>
    public static void Register(object thing) => things[NameOf(thing)] = thing;

    public static string NameOf(object thing) => thing switch
    {
        SceneObject place => place.Name,
        Component part => part.Object.Name,
        DataAsset asset => asset.Name,
        _ => throw new ArgumentException($"{thing} has no name", nameof(thing)),
    };

    public static IEnumerable<string> ReferencedNames(LevelState level, LevelObjectReference.LevelObjectKind kind) =>
        level.objectReferences.Where(reference => reference.key == kind).Select(static reference => reference.name);

    /// <summary>The first thing of a kind that a level names; an empty text if there is none.</summary>
    public static string FirstReferencedName(LevelState level, LevelObjectReference.LevelObjectKind kind) =>
        ReferencedNames(level, kind).FirstOrDefault("");

    /// <summary>Fills a list with the things of a kind that a level names. Names that nobody has registered are left out.</summary>
    public static void CollectReferenced<T>(LevelState level, LevelObjectReference.LevelObjectKind kind, List<T> found) where T : class
    {
        found.Clear();
        found.AddRange(ReferencedNames(level, kind).Select(Find<T>).OfType<T>());
    }

    /// <summary>Everything that a level names and that somebody has registered.</summary>
    public static IEnumerable<object> CollectAll(LevelState level) =>
        level.objectReferences.Select(static reference => things.GetValueOrDefault(reference.name).Alive()).OfType<object>();

    /// <summary>The first thing of a type that a level names, whatever it is there for.</summary>
    public static T? FirstReferenced<T>(LevelState level) where T : class =>
        level.objectReferences.Select(static reference => Find<T>(reference.name)).FirstOrDefault(static thing => thing is not null);

    /// <summary>Everything of a type that a level names, whatever it is there for.</summary>
    public static IEnumerable<T> AllReferenced<T>(LevelState level) where T : class =>
        level.objectReferences.Select(static reference => Find<T>(reference.name)).OfType<T>();

    /// <summary>A thing by its name: the registered one itself, or the part of it that is wanted.</summary>
    static T? Find<T>(string name) where T : class => things.GetValueOrDefault(name).Alive() switch
    {
        T thing => thing,
        SceneObject place => place.Get<T>(),
        _ => null,
    };
}
