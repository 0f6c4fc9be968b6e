namespace SpriteComposing;

/// <summary>Makes the textures that composed sprites are drawn into, before the first one is.</summary>
public sealed class ComposedSpriteInitializer : Component, IGameSetup
{
    public void OnGameAwake() => ComposedSprite.CreateTargets();
}
