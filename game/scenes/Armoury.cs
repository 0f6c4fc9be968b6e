namespace Varnhold.Skerrywar;

/// <summary>Gives everybody in a battle what fights are seen by.</summary>
sealed class Armoury : Component, IslandGameplayManager.IAwake
{
    public void OnAwake(IslandGameplayManager manager)
    {
        var shared = PrefabManager.Instance;
        (shared.hitEffect, shared.swordClash, shared.splash) = (FightEffects.hit, FightEffects.clash, FightEffects.splash);
        (shared.plungeLandEffect, shared.bloodSlash, shared.jumpTrail) = (FightEffects.landing, FightEffects.blood, FightEffects.jumpTrail);
    }
}
