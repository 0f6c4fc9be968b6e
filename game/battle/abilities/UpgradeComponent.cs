namespace Varnhold.Skerrywar;

/// <summary>Something that makes one squad better. It has an object of its own below the squad.</summary>
public abstract class UpgradeComponent : Component
{
    readonly WeakRef<EnglishSquad> squadRef = new();
    readonly WeakRef<Island> islandRef = new();

    /// <summary>Never missing for as long as the upgrade is there.</summary>
    public EnglishSquad squad => squadRef.Target!;

    public Island island => islandRef.Target!;

    /// <summary>0 is the first one.</summary>
    public int level { get; private set; }

    /// <summary>The name that its object had when it came to the squad.</summary>
    public string componentName { get; private set; } = "";

    public void Attach(EnglishSquad squad, int level)
    {
        squadRef.Target = squad;
        islandRef.Target = squad.faction.island;
        (this.level, componentName) = (level, Name);
        Initialise();
    }

    /// <summary>Once, as it comes to its squad, whose hero is there and whose soldiers are not.</summary>
    protected abstract void Initialise();

    public virtual void OnLevelEnd() { }
}
