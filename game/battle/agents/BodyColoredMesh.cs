namespace Varnhold.Skerrywar;

/// <summary>Gives a thing that a soldier carries the colour of his clothes, as it stands on the sheet of his pictures.</summary>
public sealed class BodyColoredMesh : AgentComponent, Agent.IUpdateVisuals, ICampaignDestroy
{
    /// <summary>The place of that colour in the soldier's part of the sheet, from its lower left corner.</summary>
    static readonly Vector2 sample = new(0.5f, 0.375f);

    /// <summary>The object's own mesh, since each soldier's is coloured differently.</summary>
    Mesh? meshCopy;

    public Colour bodyColor { get; private set; }

    public void UpdateVisuals()
    {
        if (Get<MeshRenderer>() is not { Mesh: { } mesh } renderer
            || GetAgent()?.GetBelow<SpriteAnimator>(inactive: true)?.partSprite is not { } sheet) return;
        var texture = sheet.Texture;
        var at = sheet.Area.PointAt(sample);
        bodyColor = texture[Math.Clamp((int)at.X, 0, texture.Width - 1), Math.Clamp((int)at.Y, 0, texture.Height - 1)];
        renderer.Mesh = meshCopy = mesh.Dyed(bodyColor);
    }

    public void OnCampaignDestroy(Campaign campaign) => meshCopy = null;

    protected override void OnDestroy() => meshCopy = null;
}
