namespace Varnhold.Skerrywar;

/// <summary>An upgrade of a single squad. It has an object of its own below the squad.</summary>
public abstract class UpgradeComponent : Component
{
    readonly WeakRef<EnglishSquad> squadRef = new();
    readonly WeakRef<Island> islandRef = new();

    /// <summary>The squad that has the upgrade. It is never missing while the upgrade exists.</summary>
    public EnglishSquad squad => squadRef.Target!;

    public Island island => islandRef.Target!;

    /// <summary>The upgrade's level; 0 is the first.</summary>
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

    /// <summary>Called once when the upgrade comes to its squad. The hero is there by then, but not yet his soldiers.</summary>
    protected abstract void Initialise();

    public virtual void OnLevelEnd() { }
}
