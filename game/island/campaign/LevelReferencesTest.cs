namespace Varnhold.Skerrywar;

/// <summary>Lists the things that a level refers to, for developers.</summary>
public sealed class LevelReferencesTest : ChildComponent<LevelNode>, LevelNode.ILevelSetup
{
    [NotCloned] public List<object> obects { get; } = [];

    public void OnLevelSetup(LevelNode level)
    {
        obects.Clear();
        obects.AddRange(LevelObjectRegistry.CollectAll(level.levelState));
    }
}
