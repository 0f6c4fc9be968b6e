namespace Varnhold.Skerrywar;

/// <summary>
/// A batched sprite whose picture clips animate. A second picture, the part sprite, says how this one figure differs from others.
/// </summary>
/// <remarks>The red and green of the colour tell the shader where the part sprite lies in its texture, in 256ths.</remarks>
public sealed class SpriteAnimator : BatchedSprite
{
    const int steps = 256;

    static readonly ShaderId partTexId = "_PartTex";

    static int count;

    /// <summary>A number from 0 to 1 by which the shader makes this figure differ from the next.</summary>
    public readonly float luck = ++count * 0.618034f % 1;

    /// <summary>The picture that animation clips have chosen.</summary>
    public Sprite? animatedSprite;

    public Sprite? partSprite;

    /// <summary>The picture of the figure lying dead on the ground.</summary>
    public Sprite? fallenSprite;

    /// <summary>An object that is turned upright whenever the sprite appears.</summary>
    public Transform? uprightTransform;

    Texture? boundPart;
    Sprite? appliedSprite;

    public Texture? partTexture => boundPart ?? partSprite?.Texture;

    public void SetPartSprite(Sprite? value)
    {
        if (value is null) return;
        partSprite = value;
        boundPart = value.Texture;
        if (Math.Min(boundPart.Width, boundPart.Height) < steps)
            Log.Error($"A texture of parts has to be {steps} pixels wide and high at least: {boundPart.Name}");
        propertyBlock.Set(partTexId, boundPart);
        color = new Colour32(InSteps(value.Area.Y, boundPart.Height),
            InSteps(value.Area.X, boundPart.Width), ((Colour32)color).B, ((Colour32)color).A);
        ApplyPropertyBlock();
    }

    static byte InSteps(float place, int size) => (byte)((int)place / Math.Max(1, size / steps));

    public void ReapplyPartSprite() => SetPartSprite(partSprite);

    void ApplyAnimatedSprite()
    {
        if (appliedSprite == animatedSprite) return;
        sprite = animatedSprite;
        appliedSprite = animatedSprite;
    }

    protected override void SetupMesh(Mesh mesh, Sprite? sprite)
    {
        base.SetupMesh(mesh, sprite);
        foreach (ref var vertex in mesh.Vertices) vertex.Uv2 = new(luck, 0);
        var width = sprite?.Bounds.Width ?? 0;
        mesh.Bounds = new(default, new(width / 2, 50, width / 2));
    }

    public override (Texture? texture, Texture? part, Material? material) GetBatchKey() => (animatedSprite?.Texture, partTexture, material);

    public override PropertyBlock GetDrawPropertyBlock()
    {
        propertyBlock.Set(partTexId, partTexture);
        return propertyBlock;
    }

    protected override void OnEnable()
    {
        if (uprightTransform is not null) uprightTransform.LocalRotation = Quaternion.Identity;
    }

    protected override void OnStart() => ReapplyPartSprite();

    protected override void OnUpdate() => ApplyAnimatedSprite();
}
