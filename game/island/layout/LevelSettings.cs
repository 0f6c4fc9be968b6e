namespace Varnhold;

/// <summary>How large the island of a level is, in cells.</summary>
public readonly record struct LevelSettings(Vector3 size)
{
    public LevelSettings() : this(new(7, 11, 7)) { }

    public string key => size.RoundToInt().ToString();
}
