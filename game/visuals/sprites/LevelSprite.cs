namespace Varnhold.Skerrywar;

/// <summary>Shows another picture at each level of the squad.</summary>
public sealed class LevelSprite : Component, ILevelComponent
{
    /// <summary>The pictures, from the first level on.</summary>
    public List<Sprite> levelSprites = [];

    public void OnSetLevel(Agent agent, int level) => Get<SpriteRenderer>()!.Sprite = levelSprites[Math.Max(0, level - 1)];
}
