namespace ControlledRandomness;

/// <summary>Gives a figure other parts from a library, always the same ones for the same memory and seed.</summary>
public sealed class SpriteSwapper : Component, IOnGenerate
{
    public List<Swappable> library = [];

    readonly List<Swappable> matches = [];

    public void OnGenerate(PropertyBank bank, int seed) => SwapAll(bank, Object, seed);

    public void Collect(SceneObject root) => root.AllBelow(library, inactive: true);

    public void SwapAll(PropertyBank bank, SceneObject root, int seed) => SwapTree(library, bank, root, seed);

    /// <summary>Replaces the parts below an object, the last one first. The first slot of a kind decides for all later ones.</summary>
    void SwapTree(List<Swappable> candidates, PropertyBank bank, SceneObject node, int seed)
    {
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            var child = node.Children[i];
            if (child.Get<Swappable>() is { } slot && Replacement(candidates, bank, slot, seed) is { } chosen)
                child = slot.ReplaceWith(chosen.Object.Clone(name: chosen.Name).Get<Swappable>()!).Object;
            SwapTree(candidates, bank, child, seed);
        }
    }

    Swappable? Replacement(List<Swappable> candidates, PropertyBank bank, Swappable slot, int seed)
    {
        matches.Clear();
        matches.AddRange(candidates.Where(slot.CanReplace));
        if (matches.Count == 0) return null;
        var key = slot.baseName + slot.qualifier;
        var chosen = bank.Choose(matches, candidate => new Tag(key, candidate.variantValue), matches[0].SeedRandom(seed).Float());
        return chosen ?? (slot.isPlaceholder ? matches[0] : null);
    }
}
