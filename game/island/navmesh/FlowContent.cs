namespace Varnhold.Skerrywar;

/// <summary>What a distance field knows about one corner of the walkable ground.</summary>
public struct FlowContent
{
    public Vector3 direction;
    public float distance;

    /// <summary>Whether the field has reached this corner.</summary>
    public bool reached;

    public static FlowContent Unreached => new() { distance = float.PositiveInfinity };
}
