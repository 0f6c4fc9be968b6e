namespace Varnhold.Skerrywar;

/// <summary>Gives everybody in a battle what fights are seen by, and what is thrown in them.</summary>
sealed class Armoury : Component, IslandGameplayManager.IAwake
{
    /// <summary>Leaps rise this high above the higher end.</summary>
    const float leapHeight = 0.35f;

    public void OnAwake(IslandGameplayManager manager)
    {
        var shared = PrefabManager.Instance;
        (shared.hitEffect, shared.swordClash, shared.splash) = (FightEffects.hit, FightEffects.clash, FightEffects.splash);
        (shared.plungeLandEffect, shared.bloodSlash, shared.jumpTrail) = (FightEffects.landing, FightEffects.blood, FightEffects.jumpTrail);
        (shared.bloodStain, shared.bloodSplat) = (FightEffects.bloodSplat, FightEffects.bloodSplat);
        shared.torch = Missiles.torch;
        shared.vikingSquad = Squads.Raiders();
        shared.disembarkProjectileSolver = new() { projectilePeakHeight = leapHeight };
        Abilities.Teach();
        _ = new SceneObject("Leaps") { shared.disembarkProjectileSolver };
    }
}
