namespace Varnhold.Skerrywar;

/// <summary>Lets a renderer appear as clearly as its <see cref="TargetMesh"/> wants it.</summary>
public sealed class TargetMeshAlpha : Component, TargetMesh.IMeshComponent
{
    public MeshRenderer alphaRenderer = null!;

    /// <summary>Factors on the renderer's opacity: in a flash, and below the pointer.</summary>
    public float flashTargetAlpha = 2.25f, hoverTargetAlpha = 4;

    readonly PropertyBlock propertyBlock = new();
    TargetMesh? owner;

    public void Init(TargetMesh owner) => this.owner = owner;

    public void SetMesh(Mesh? mesh) { }

    protected override void OnLateUpdate()
    {
        if (owner is null) return;
        var colour = alphaRenderer.Material!.GetColour(ShaderId.colorId);
        var strength = Maths.Lerp(1, flashTargetAlpha, owner.flash) * owner.alpha * Maths.Lerp(1, hoverTargetAlpha, owner.hover);
        propertyBlock.Set(ShaderId.colorId, colour.WithAlpha(colour.A * strength));
        alphaRenderer.SetProperties(propertyBlock);
    }
}
