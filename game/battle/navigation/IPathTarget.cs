namespace Varnhold.Skerrywar;

/// <summary>A place that squads can be sent to. It knows the way there from everywhere.</summary>
public interface IPathTarget
{
    NavPos navPos { get; }

    /// <summary>The distance from a place, along the ground.</summary>
    float GetDistanceFrom(NavPos place);

    /// <summary>Which way leads there, and how far it is.</summary>
    void SampleDistanceDir(NavPos place, out Vector3 direction, out float distance);

    /// <summary>A box in the world. A squad inside it has arrived.</summary>
    Box endPointBounds { get; }

    Vector3 endPointPosition { get; }

    /// <summary>A mesh that marks the target on the ground.</summary>
    Mesh? endPointMesh { get; }
}
