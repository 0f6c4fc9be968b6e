namespace Varnhold.Skerrywar;

/// <summary>
/// The strengths of all that bursts, lands or strikes the ground, level by level. <c>bench -- abilities</c> tells what comes of them.
/// </summary>
static class Blasts
{
    /// <summary>What sets one level of a blast apart from the others.</summary>
    /// <param name="Most">How many it hurts at most, within the radius.</param>
    /// <param name="Stun">Above 3 it knocks everybody down whom it reaches, at 1 nobody.</param>
    readonly record struct Level(float Damage, float Radius, int Most, float Stun);

    /// <summary>A fire pot, which hurts friends and enemies alike.</summary>
    public static readonly ExplosionDef[] firePot = Levels("Fire pot", new ExplosionDef
    {
        source = ExplosionSource.Bomb, maxKnockback = 4, maxLaunch = 2.5f, audioEventId = "Sfx/Explosion", cameraShake = 0.35f,
    }, FightEffects.fireBursts, reach: 1.3f, new(0.7f, 0.6f, 3, 1.4f), new(1, 0.65f, 3, 1.5f), new(1.3f, 0.9f, 8, 2.4f));

    /// <summary>A fire pot that falls because the hero who carried it was hit.</summary>
    public static readonly ExplosionDef droppedPot = Levels("Dropped pot", new ExplosionDef
    {
        maxKnockback = 1.5f, maxLaunch = 0, audioEventId = "Sfx/Explosion",
    }, FightEffects.fireBursts, reach: 1, new Level(0.4f, 0.5f, 3, 1))[0];

    /// <summary>A keg of pitch under the feet of raiders. Soldiers who stand near are only thrown over.</summary>
    public static readonly ExplosionDef[] buriedPot = Levels("Buried pot", new ExplosionDef
    {
        source = ExplosionSource.Bomb, maxKnockback = 4, maxLaunch = 3, friendlyDamage = FriendlyMode.None,
        audioEventId = "Sfx/Explosion", cameraShake = 0.5f,
    }, FightEffects.explosions, reach: 1.4f, new(0.45f, 0.62f, 3, 0.9f), new(0.75f, 0.66f, 4, 1.4f), new(1, 0.72f, 4, 1.7f));

    /// <summary>The landing of a soldier who has leapt off a cliff.</summary>
    public static readonly ExplosionDef[] landing = Levels("Landing", new ExplosionDef
    {
        source = ExplosionSource.Plunge, maxKnockback = 2.5f, maxLaunch = 0, cameraShake = 0.1f,
        friendlyDamage = FriendlyMode.None, friendlyKnockback = FriendlyMode.None,
    }, FightEffects.landings, reach: 1, new(0.3f, 0.5f, 2, 1), new(0.4f, 0.55f, 2, 1.2f), new(0.5f, 0.6f, 3, 1.3f));

    /// <summary>The blow of the old hammer. It hurts few, and knocks down many.</summary>
    public static readonly ExplosionDef[] quake = Levels("Quake", new ExplosionDef
    {
        source = ExplosionSource.Hammer, maxKnockback = 3.5f, maxLaunch = 0, cameraShake = 0.6f,
        friendlyDamage = FriendlyMode.None, friendlyKnockback = FriendlyMode.None,
    }, FightEffects.quakes, reach: 1.5f, new(0.37f, 0.75f, 5, 2.2f), new(0.55f, 0.9f, 6, 2.7f), new(0.7f, 1, 7, 3));

    /// <param name="same">What all levels have in common.</param>
    /// <param name="reach">How far the blast throws people over, in radii.</param>
    static ExplosionDef[] Levels(string name, ExplosionDef same, ReusableParticle[] effects, float reach, params Level[] levels)
    {
        var blasts = new ExplosionDef[levels.Length];
        for (var i = 0; i < levels.Length; i++)
        {
            var (level, blast) = (levels[i], blasts[i] = (ExplosionDef)same.Copy());
            (blast.Name, blast.explosionParticle) = ($"{name} {i + 1}", effects[i]);
            (blast.damage, blast.maxDamagedAgents, blast.maxStun) = (level.Damage, level.Most, level.Stun);
            (blast.damageRadius, blast.knockbackRadius) = (level.Radius, level.Radius * reach);
        }
        return blasts;
    }
}
