namespace Varnhold.Skerrywar;

/// <summary>Makes one mesh out of many small sprites, such as those of a forest: one for each material and picture.</summary>
public sealed class SpriteMerger : Component
{
    /// <summary>What becomes of the sprites once they are merged.</summary>
    public enum CleanupMode { none = 0, disableComponent = 1, disableObject = 2, destroyComponent = 3, destroyObject = 4 }

    readonly Dictionary<(Material, Texture), SpriteMergerObject> mergersByKey = [];

    /// <summary>The merged meshes, in the order in which they were made.</summary>
    public List<SpriteMergerObject> mergers { get; } = [];

    /// <summary>Adds all marked sprites from an object on down.</summary>
    public void Merge(Transform root, CleanupMode mode)
    {
        var sprites = ListPool<MergeableSprite>.Get(512);
        root.Object.AllBelow(sprites);
        foreach (var sprite in sprites)
        {
            if (sprite.randomFlipX) sprite.spriteRenderer!.FlipX = Chance.Main.Bool();
            GetMerger(sprite).Add(sprite);
        }
        foreach (var merger in mergers) merger.Rebuild();
        foreach (var sprite in sprites)
        {
            if (mode == CleanupMode.disableComponent) sprite.Enabled = false;
            else if (mode == CleanupMode.disableObject) sprite.Object.Active = false;
            else if (mode == CleanupMode.destroyComponent) sprite.Destroy();
            else if (mode == CleanupMode.destroyObject) sprite.Object.Destroy();
        }
        ListPool<MergeableSprite>.Release(sprites);
    }

    SpriteMergerObject GetMerger(MergeableSprite sprite)
    {
        var key = (sprite.spriteRenderer!.Material!, sprite.spriteRenderer.Sprite!.Texture);
        if (mergersByKey.TryGetValue(key, out var known)) return known;
        var merger = SpriteMergerObject.Create(sprite);
        merger.Object.SetParent(Object);
        mergers.Add(merger);
        return mergersByKey[key] = merger;
    }
}
