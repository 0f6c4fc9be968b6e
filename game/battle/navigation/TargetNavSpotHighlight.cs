namespace Varnhold.Skerrywar;

/// <summary>Colours the ground of a marked spot, as long as the mark is seen.</summary>
public sealed class TargetNavSpotHighlight : Component, NavSpot.IHighlight, TargetMesh.IMeshComponent, TargetNavSpot.INavSpotComponent
{
    static readonly ShaderId fillId = "_Fill";

    /// <summary>A renderer whose material says which colour the ground gets, and how strongly.</summary>
    public MeshRenderer colorRenderer = null!;

    /// <summary>How much stronger the colour is below the pointer.</summary>
    public float hoverTargetAlpha = 4;

    readonly WeakRef<NavSpot> spotRef = new();
    TargetMesh targetMesh = null!;

    public Colour highlightColor
    {
        get
        {
            if (!Object.ActiveInScene || colorRenderer.Material is not { } material) return Colour.Clear;
            var colour = material.GetColour(ShaderId.colorId);
            return colour.WithAlpha(colour.A * targetMesh.alpha
                * Maths.Lerp(1, hoverTargetAlpha, targetMesh.hover) * material.GetFloat(fillId));
        }
    }

    public void Init(TargetMesh owner)
    {
        targetMesh = owner;
        owner.onVisibilityChanged += OnVisibilityChanged;
    }

    public void SetMesh(Mesh? mesh) { }

    public void SetNavSpot(NavSpot? spot)
    {
        spotRef.Target?.RemoveHighlight(this);
        spotRef.Target = spot;
    }

    void OnVisibilityChanged(bool visible)
    {
        if (spotRef.Target is not { } spot) return;
        if (visible) spot.AddHighlight(this);
        else spot.RemoveHighlight(this);
    }
}
