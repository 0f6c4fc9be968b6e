namespace Varnhold.Skerrywar;

/// <summary>Gives a part of a soldier another picture at each level of his squad.</summary>
public sealed class LevelSprite : Component, ILevelComponent
{
    /// <summary>The pictures, from the first level on. The last one stays for all higher levels.</summary>
    public List<Sprite> levelSprites = [];

    public void OnSetLevel(Agent agent, int level)
    {
        var sprite = levelSprites[Math.Clamp(level - 1, 0, levelSprites.Count - 1)];
        if (Get<BatchedSprite>() is { } batched) batched.sprite = sprite;
        else Get<SpriteRenderer>()!.Sprite = sprite;
    }
}
