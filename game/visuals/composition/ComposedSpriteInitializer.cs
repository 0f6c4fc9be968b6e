namespace SpriteComposing;

/// <summary>Gets ready what composed sprites are drawn into.</summary>
public sealed class ComposedSpriteInitializer : Component, IGameSetup
{
    public void OnGameAwake() => ComposedSprite.CreateTargets();
}
