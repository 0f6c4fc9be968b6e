namespace Varnhold.Skerrywar.Forestry;

/// <summary>A place where a tree may be planted.</summary>
public sealed class ForestPoint
{
    /// <summary>The least radius of a tree. Smaller ones would never fill a place.</summary>
    const float leastRadius = 0.01f;

    public NavPos navPos;

    /// <summary>How much room the tree has.</summary>
    public float radius;

    /// <summary>A number from 0 to 1 by which the tree differs from others; neighbours in the list have similar ones.</summary>
    public float noise;

    /// <summary>The way that other trees and the rim push this one.</summary>
    public Vector3 push;

    readonly ForestLayout layout;
    readonly float radiusScale;

    public ForestPoint(NavPos navPos, ForestLayout layout)
    {
        this.navPos = navPos;
        this.layout = layout;
        radiusScale = layout.definition.RandomRadiusFactor();
        UpdateRadius();
    }

    /// <summary>The normal of the piece of ground that the tree stands on, without the softness of its corners.</summary>
    public Vector3 groundNormal => navPos.triangle!.Normal;

    void UpdateRadius() => radius = Math.Max(leastRadius, layout.Radius(navPos) * radiusScale);

    /// <summary>Pushes two points that overlap apart, a tenth of the way.</summary>
    public static void Repel(ForestPoint a, ForestPoint b)
    {
        var between = a.navPos.position - b.navPos.position;
        var room = a.radius + b.radius;
        var distance = between.Length();
        if (distance > room) return;
        var way = between.Normalised() * ((1 - distance / room) * 0.1f);
        a.push += way;
        b.push -= way;
    }

    public void ApplyPush()
    {
        navPos.Move(push);
        UpdateRadius();
        push = Vector3.Zero;
    }
}
