namespace Varnhold.Skerrywar;

/// <summary>How the air moves over an island.</summary>
public sealed class Wind : IslandComponent
{
    /// <summary>Where it blows to, mostly.</summary>
    public Vector3 windDirection = new(0.94f, 0, 0.34f);
}
