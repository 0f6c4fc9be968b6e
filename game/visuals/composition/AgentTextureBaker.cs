namespace Varnhold.Skerrywar;

/// <summary>Paints a soldier with all that he carries, for menus.</summary>
public sealed class AgentTextureBaker : Singleton<AgentTextureBaker>
{
    /// <summary>How many times larger the soldier is painted first, so that his edges are smooth.</summary>
    const int fineness = 2;

    const float depth = 10;

    static readonly ShaderId cell = "_Cell", parts = "_PartTex";
    static readonly Shader figure = Shader.Named("figure");
    static readonly Material doll = new(Shader.Named("doll"), "Doll");

    readonly DrawList commandBuffer = new();
    readonly PropertyBlock properties = new();
    RenderTexture? bakeTexture;

    /// <param name="bottom">The lowest height that the picture shows, measured from his feet; <paramref name="top"/> is the
    /// highest.</param>
    public void BakeAgent(Component? agent, float bottom, float top, RenderTexture target)
    {
        if (!agent.IsAlive()) return;
        bakeTexture ??= new(fineness * target.Width, fineness * target.Height) { Name = "Soldier" };
        var half = (top - bottom) / 2 * bakeTexture.Width / bakeTexture.Height;
        commandBuffer.Reset();
        commandBuffer.SetTarget(bakeTexture).Clear(Colour.Clear)
            .SetProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenterLeftHanded(-half, half, bottom, top, -depth, depth));
        DrawHierarchy(agent!.Object, commandBuffer, Matrix4x4.CreateScale(agent.Transform.LocalScale), Cell(agent));
        commandBuffer.Copy(bakeTexture, target).Execute();
        commandBuffer.Reset();
    }

    /// <summary>The place of the soldier's colours in their texture, as a share of it.</summary>
    Vector2 Cell(Component agent)
    {
        if (agent.GetBelow<SpriteAnimator>(inactive: true)?.partSprite is not { } colours) return default;
        properties.Set(parts, colours.Texture);
        return colours.UvArea.Min;
    }

    /// <param name="placement">Where the object belongs in the picture. Figures are flat and face whoever looks, so here they do,
    /// too.</param>
    void DrawHierarchy(SceneObject thing, DrawList list, Matrix4x4 placement, Vector2 colours)
    {
        if (thing.Get<SpriteRenderer>() is { Sprite: { } sprite, Material: { } material } && material.Shader == figure)
        {
            properties.Set(ShaderId.mainTexId, sprite.Texture);
            properties.Set(cell, colours);
            list.Draw(sprite.Mesh, placement, doll, properties);
        }
        foreach (var child in thing.Children)
        {
            if (!child.Active) continue;
            var at = child.Transform;
            var turn = Matrix4x4.CreateFromQuaternion(child.Get<Billboard>() is null ? at.LocalRotation : Quaternion.Identity);
            var pose = Matrix4x4.CreateScale(at.LocalScale) * turn * Matrix4x4.CreateTranslation(at.LocalPosition);
            DrawHierarchy(child, list, pose * placement, colours);
        }
    }

    protected override void OnDestroy() => bakeTexture?.Release();
}
