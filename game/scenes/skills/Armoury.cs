namespace Varnhold.Skerrywar;

/// <summary>Gives all soldiers in a battle the effects of their fights, and their missiles.</summary>
sealed class Armoury : Component, IslandGameplayManager.IAwake
{
    /// <summary>How high a leap rises above the higher one of its ends.</summary>
    const float leapHeight = 0.35f;

    /// <summary>So many fire pots, and as many kegs, are there before anybody throws one.</summary>
    const int mostInTheAir = 4;

    public void OnAwake(IslandGameplayManager manager)
    {
        var shared = PrefabManager.Instance;
        (shared.hitEffect, shared.swordClash, shared.splash) = (FightEffects.hit, FightEffects.clash, FightEffects.splash);
        (shared.plungeLandEffect, shared.bloodSlash) = (FightEffects.landings[0], FightEffects.blood);
        shared.jumpTrail = FightEffects.jumpTrail;
        (shared.bloodStain, shared.bloodSplat) = (FightEffects.bloodSplat, FightEffects.bloodSplat);
        shared.torch = Missiles.torch;
        shared.vikingSquad = Squads.Raiders();
        shared.disembarkProjectileSolver = new() { projectilePeakHeight = leapHeight };
        Abilities.Teach();
        _ = new SceneObject("Leaps") { shared.disembarkProjectileSolver };
        if (!PooledPrefabManager.HasInstance) return;
        foreach (var thrown in (PoolablePrefab[])[Gear.firePot.projectilePrefab, Mines.mine])    // or the first is copied between two blows
            if (!thrown.pool.IsAlive()) PooledPrefabManager.Instance.CreatePool(thrown, mostInTheAir);
    }
}
