namespace Varnhold.Skerrywar.Forestry;

/// <summary>A place where a tree may be planted.</summary>
public sealed class ForestPoint
{
    /// <summary>Smaller ones would never fill a place.</summary>
    const float leastRadius = 0.01f;

    public NavPos navPos;

    /// <summary>How much room the tree has.</summary>
    public float radius;

    /// <summary>0 to 1, alike for neighbours in the list: what makes a tree differ from the next.</summary>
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

    /// <summary>Of the piece of ground it stands on, without the softness of its corners.</summary>
    public Vector3 groundNormal => navPos.triangle!.Normal;

    void UpdateRadius() => radius = Math.Max(leastRadius, layout.Radius(navPos) * radiusScale);

    /// <summary>Pushes two that overlap apart, a tenth of the way.</summary>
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
