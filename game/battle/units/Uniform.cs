namespace Varnhold.Skerrywar;

/// <summary>Dresses a soldier in the colours of the hero who leads him.</summary>
public sealed class Uniform : AgentComponent
{
    protected override void Setup()
    {
        if (GetEnglishSquad()?.hero?.monoHero is { } graphics) GetAgent()!.spriteAnimator?.SetPartSprite(graphics.agentSpriteMinion);
    }
}
