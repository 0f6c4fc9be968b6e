namespace Varnhold.Skerrywar.Forestry;

/// <summary>Lays the sprite on its object onto the ground below the tree, and along the rim if that is near.</summary>
public sealed class TreeShadow : Component, ITreeSetup
{
    /// <summary>How near the rim has to be for the shadow to follow it, in radii of the tree.</summary>
    const float nearRim = 1.4f;

    public void Setup(Tree tree, ForestPoint point)
    {
        var place = point.navPos;
        if (place.edgeDistance < nearRim * point.radius)
            Transform.Rotation = Maths.LookRotation(place.normal, place.edgeVector) * Maths.Euler(0, 0, -45);
        Get<MergeableSprite>()!.navPos = place;
    }
}
