namespace Varnhold.Skerrywar;

/// <summary>Leaves a mark on the ground that stays: one of its sprites, turned and flipped by chance.</summary>
public sealed class SpriteStamp : Component, ReusableEffect.INavPosEffect
{
    /// <summary>How much smaller than drawn the mark may be, as a power of two.</summary>
    public float scaleVariance = 0.1f;

    public bool flipX = true, flipY = true;

    /// <summary>More sprites to choose from, besides that of the renderer.</summary>
    public List<Sprite> sprites = [];

    SpriteRenderer? spriteRenderer;
    StampRecord template;

    protected override void OnCreate() => Prepare();

    void Prepare()
    {
        if (spriteRenderer is not null || Get<SpriteRenderer>() is not { Sprite: { } own } renderer) return;
        spriteRenderer = renderer;
        renderer.Enabled = false;
        if (!sprites.Contains(own)) sprites.Add(own);
        template = new StampRecord(renderer) with { matrix = Matrix4x4.CreateScale(Transform.WorldScale) };
    }

    public void PlayAt(NavPos place) => Stamp(place, 1);

    public void Stamp(NavPos place, float scale)
    {
        Prepare();
        if (!place.isValid || spriteRenderer is null || !SpriteStamperPool.IsReady
            || place.mesh!.GetAbove<SpriteStamperRoot>() is not { } root) return;
        var rotation = Maths.LookRotation(place.transform!.TransformDirection(place.normal), Chance.Main.InUnitSphere());
        var size = scale * MathF.Pow(2, Maths.Lerp(-scaleVariance, scaleVariance, (Chance.Main.Float() + Chance.Main.Float()) / 4));
        var placement = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(rotation)
            * Matrix4x4.CreateTranslation(place.worldPosition);
        root.Add(template with
        {
            matrix = template.matrix * placement,
            sprite = sprites[Chance.Main.Int(sprites.Count)],
            flipX = template.flipX ^ (flipX && Chance.Main.Float() < 0.5f),
            flipY = template.flipY ^ (flipY && Chance.Main.Float() < 0.5f),
            navPos = place,
        });
    }
}
