using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter;

/// <summary>Gives something to the levels for which the yes or no beside it has turned out a yes.</summary>
public abstract class LevelAssigner : Component
{
    public LevelObjectReference.LevelObjectKind key;

    protected abstract IEnumerable<string> Assign();

    public IEnumerable<LevelObjectReference> GetAssignments() =>
        Get<DomainBool>() is { IsTrue: true } ? Assign().Select(name => new LevelObjectReference(key, name)) : [];
}
