namespace SpriteComposing;

/// <summary>Gives a thing one of several pictures, and a size of its own.</summary>
public sealed class SpriteRandomizer : Component
{
    public List<Sprite> sprites = [];
    public float minScale = 0.9f, maxScale = 1.1f;

    protected override void OnCreate()
    {
        Transform.LocalScale = new(Chance.Main.Float(minScale, maxScale));
        if (sprites.Count > 0) Get<SpriteRenderer>()!.Sprite = sprites[Chance.Main.Int(sprites.Count)];
    }
}
