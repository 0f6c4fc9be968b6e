namespace Varnhold;

/// <summary>Knows what has to be seen at the border of an island's grid: what the first module of the set beside it shows.</summary>
public sealed class EdgeModules : ModuleProcessor
{
    /// <summary>For each side of the grid the key that has to be seen there.</summary>
    [NotCloned]
    public int[] keys { get; private set; } = new int[6];

    Claim? claim;

    public override void PostProcessModules(Module[] modules) =>
        claim = Get<ModuleSet>()!.modules[0].orientedModules[0].claims[0];

    /// <summary>The keys get their numbers only after all modules have been seen.</summary>
    internal void TakeKeys() => keys = [.. (claim ?? throw new InvalidOperationException($"{this} saw no module")).keys];

    public bool Matches(int key, int side) => key == keys[side];
}
