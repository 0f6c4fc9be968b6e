namespace Varnhold.Skerrywar;

/// <summary>Gives a thing that a soldier carries the colour of his clothes, as it stands on the sheet of his pictures.</summary>
public sealed class BodyColoredMesh : AgentComponent, Agent.IUpdateVisuals, ICampaignDestroy
{
    /// <summary>From the sheet's lower left corner, in pixels.</summary>
    const int sampleX = 32, sampleY = 24;

    /// <summary>Its own, since each soldier's is coloured differently.</summary>
    Mesh? meshCopy;

    public Colour bodyColor { get; private set; }

    public void UpdateVisuals()
    {
        if (Get<MeshRenderer>() is not { Mesh: { } mesh } renderer || GetAgent()?.GetBelow<SpriteAnimator>(inactive: true)?.partSprite is not { } sheet) return;
        var texture = sheet.Texture;
        bodyColor = texture[Math.Clamp((int)sheet.Area.X + sampleX, 0, texture.Width - 1), Math.Clamp((int)sheet.Area.Y + sampleY, 0, texture.Height - 1)];
        meshCopy = mesh.Copy();
        foreach (ref var vertex in meshCopy.Vertices) vertex.Colour = bodyColor;
        meshCopy.Changed();
        renderer.Mesh = meshCopy;
    }

    public void OnCampaignDestroy(Campaign campaign) => meshCopy = null;

    protected override void OnDestroy() => meshCopy = null;
}
