namespace SpriteComposing;

/// <summary>Shows a hero's soldier, as he was last painted, in a composition.</summary>
public sealed class AgentRecursiveSprite : Component, ISpritePart
{
    public Material material = SpriteRenderer.Standard;

    MonoHero? hero;

    public void Draw(DrawList list, Matrix4x4 placement)
    {
        hero ??= GetAbove<MonoHero>();
        if (hero is not null) list.Draw(SharedMeshes.quad, Transform.WorldMatrix * placement, material, hero.propertyBlock);
    }
}
