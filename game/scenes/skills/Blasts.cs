namespace Varnhold.Skerrywar;

/// <summary>
/// The strengths of all that bursts, lands or strikes the ground, level by level. <c>bench -- abilities</c> tells what comes of them.
/// </summary>
static class Blasts
{
    /// <summary>A fire pot, which hurts friends and enemies alike.</summary>
    public static readonly ExplosionDef[] firePot = Levels("Fire pot", (0.8f, 0.65f, 4), (1, 0.8f, 5), (1.25f, 1, 7));

    /// <summary>A fire pot that falls because the hero who carried it was hit.</summary>
    public static readonly ExplosionDef droppedPot = Levels("Dropped pot", (0.4f, 0.5f, 3))[0];

    /// <summary>The landing of a soldier who has leapt off a cliff.</summary>
    public static readonly ExplosionDef[] landing = Levels("Landing", (0.35f, 0.5f, 2), (0.5f, 0.55f, 3), (0.7f, 0.6f, 4));

    /// <summary>The blow of the old hammer. It hurts few, and knocks down many.</summary>
    public static readonly ExplosionDef[] quake = Levels("Quake", (0.3f, 0.6f, 3), (0.4f, 0.8f, 4), (0.5f, 1, 6));

    static Blasts()
    {
        (droppedPot.maxKnockback, droppedPot.maxLaunch, droppedPot.maxStun, droppedPot.knockbackRadius) = (1.5f, 0, 1, 0.5f);
        (droppedPot.friendlyDamage, droppedPot.friendlyKnockback) = (FriendlyMode.All, FriendlyMode.All);
        (droppedPot.explosionParticle, droppedPot.audioEventId) = (FightEffects.fireBurst, "Sfx/Explosion");
        foreach (var pot in firePot)
        {
            (pot.source, pot.maxKnockback, pot.maxLaunch, pot.maxStun) = (ExplosionSource.Bomb, 4, 2.5f, 2);
            pot.knockbackRadius = pot.damageRadius * 1.3f;
            (pot.friendlyDamage, pot.friendlyKnockback) = (FriendlyMode.All, FriendlyMode.All);
            (pot.explosionParticle, pot.audioEventId, pot.cameraShake) = (FightEffects.fireBurst, "Sfx/Explosion", 0.35f);
        }
        foreach (var leap in landing)
        {
            (leap.source, leap.maxKnockback, leap.maxLaunch, leap.maxStun) = (ExplosionSource.Plunge, 2.5f, 0, 1.2f);
            leap.knockbackRadius = leap.damageRadius;
            (leap.explosionParticle, leap.cameraShake) = (FightEffects.landing, 0.1f);
        }
        for (var level = 0; level < quake.Length; level++)
        {
            var blow = quake[level];
            (blow.source, blow.maxKnockback, blow.maxLaunch, blow.maxStun, blow.knockbackRadius) =
                (ExplosionSource.Hammer, 3.5f, 0, 3.5f, 1.1f + 0.35f * level);
            (blow.explosionParticle, blow.cameraShake) = (FightEffects.quake, 0.6f);
        }
    }

    static ExplosionDef[] Levels(string name, params ReadOnlySpan<(float damage, float radius, int most)> levels)
    {
        var blasts = new ExplosionDef[levels.Length];
        for (var i = 0; i < levels.Length; i++) blasts[i] = new()
        {
            Name = $"{name} {i + 1}", damage = levels[i].damage, damageRadius = levels[i].radius, maxDamagedAgents = levels[i].most,
            friendlyDamage = FriendlyMode.None, friendlyKnockback = FriendlyMode.None,
        };
        return blasts;
    }
}
