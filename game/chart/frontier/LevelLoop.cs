namespace Varnhold.Skerrywar.Chapter;

/// <summary>Levels around a piece of sea, each linked with the next one, and the last with the first.</summary>
public sealed class LevelLoop(int capacity) : List<LevelState>(capacity);
