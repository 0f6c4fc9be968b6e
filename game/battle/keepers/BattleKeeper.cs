namespace Varnhold.Skerrywar;

/// <summary>Whoever keeps what battles cost and bring. It hears how each begins, how it stands, and how it has ended.</summary>
public abstract class BattleKeeper(IslandGameplayManager manager)
{
    protected readonly IslandGameplayManager manager = manager;

    /// <summary>Whether a battle counts as soon as it is decided, since nothing can be tried twice.</summary>
    public abstract bool countsAtOnce { get; }

    /// <summary>Hears in each frame of a fight how it stands.</summary>
    public virtual void Tell(Island island) { }

    /// <summary>Hears the result. When that is done, the player sees it.</summary>
    public abstract IEnumerator End(Island island, LevelResult result);

    /// <summary>Hears that the player leaves a fight that nobody has decided, or begins it anew.</summary>
    public virtual void GiveUp(Island island) { }

    /// <summary>Opens the ways from an island after a battle there.</summary>
    public abstract void OpenWays(LevelNode level, LevelResult result);

    /// <summary>Keeps what the battle has changed, once the level knows its result.</summary>
    public virtual void Keep(LevelNode level, List<HeroDefinition> fighters, LevelResult result) { }
}
