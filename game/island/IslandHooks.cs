namespace Varnhold.Skerrywar;

// What parts of an island implement to take part in its life, in the order of the tree. Those that give steps are
// spread over frames.

/// <summary>Called first of all when an island is built, also on inactive parts.</summary>
public interface IIslandAwake
{
    void OnIslandAwake(Island island);
}

/// <summary>Builds its part of the island, once. A step that is <see cref="GenInfo.isBroken"/> throws the island away.</summary>
public interface IIslandProcessor
{
    IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave);
}

/// <summary>Prepares what only an island that somebody visits needs, at the first visit.</summary>
public interface IIslandFirstEnter
{
    IEnumerator<GenInfo> OnIslandFirstEnter(Island island);
}

/// <summary>The player comes to the island.</summary>
public interface IIslandEnter
{
    IEnumerator<GenInfo> OnIslandEnter(Island island);
}

/// <summary>A battle is set up.</summary>
public interface IIslandPlay
{
    IEnumerator<GenInfo> OnIslandPlay(Island island);
}

/// <summary>A battle's traces are cleared.</summary>
public interface IIslandWipe
{
    IEnumerator<GenInfo> OnIslandWipe(Island island);
}

/// <summary>The island gets ready for another battle.</summary>
public interface IIslandReset
{
    IEnumerator<GenInfo> OnIslandReset(Island island);
}

/// <summary>The player leaves the island.</summary>
public interface IIslandLeave
{
    IEnumerator<GenInfo> OnIslandLeave(Island island);
}

/// <summary>The island goes for good, having been visited.</summary>
public interface IIslandDestroyEntered
{
    void OnIslandDestroyEntered(Island island);
}

/// <summary>The island goes for good.</summary>
public interface IIslandDestroy
{
    void OnIslandDestroy(Island island);
}
