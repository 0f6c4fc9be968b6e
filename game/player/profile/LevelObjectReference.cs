namespace Varnhold.Skerrywar;

/// <summary>Names something that a level makes use of: a kind of raiders, a forest, a set of modules.</summary>
[DumpAsText]
public readonly record struct LevelObjectReference(LevelObjectReference.LevelObjectKind key, string name)
{
    public enum LevelObjectKind { Misc = 0, Enemy = 1, Forest = 2, Grass = 3, ShipList = 4, Tiles = 5, IntroMusic = 6 }

    public LevelObjectReference(LevelObjectKind key, SceneObject thing) : this(key, thing.Name) { }

    public override string ToString() => $"{name} - {key}";
}
