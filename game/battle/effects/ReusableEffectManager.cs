namespace Varnhold.Skerrywar;

/// <summary>Makes the copies of effects while an island is set up, so that the first blow does not hold up the battle.</summary>
public sealed class ReusableEffectManager : Component, IslandGameplayManager.ISetupIslandCoroutine
{
    public ReusableParticle[] particles = [];

    SceneObject? particlesRoot;

    /// <summary>Makes the copy of one template in each frame.</summary>
    public IEnumerator OnSetup(Island island)
    {
        if (particlesRoot is not null) yield break;
        particlesRoot = Object.Add(new SceneObject("Particles"));
        foreach (var template in particles)
        {
            template.GetInstance(particlesRoot);
            yield return null;
        }
    }
}
