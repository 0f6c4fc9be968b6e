namespace Varnhold.Skerrywar.Forestry;

/// <summary>Lays a part of a tree flat on the ground.</summary>
public sealed class TreePlaneRotator : Component, ITreeSetup
{
    public void Setup(Tree tree, ForestPoint point) => Transform.Rotation = Maths.LookRotation(point.groundNormal, Transform.Right);
}
