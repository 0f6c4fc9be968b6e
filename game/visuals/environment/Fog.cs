namespace Varnhold.Skerrywar;

/// <summary>The mist around an island.</summary>
public sealed class Fog : IslandComponent
{
    /// <summary>From here on there is nothing else.</summary>
    public float outerRadius = 9;
}
