namespace Varnhold.Skerrywar;

/// <summary>Sets off explosions, which hurt, throw and stun soldiers by how near they are.</summary>
public static class AreaBlast
{
    /// <summary>A force weaker than this throws nobody through the air.</summary>
    const float weakestThrow = 2;

    public static void ExplodeAtNavPos(NavPos place, Vector3 direction, ExplosionDef? explosion, SceneObject audioObject, Agent? source) =>
        Explode(place.worldPosition, place.transform!.TransformDirection(place.normal), direction, place, explosion, audioObject, source);

    public static void ExplodeAtPoint(Vector3 centre, Vector3 up, Vector3 direction, ExplosionDef? explosion, SceneObject audioObject,
        Agent? source) =>
        Explode(centre, up, direction, NavPos.empty, explosion, audioObject, source);

    public static void ExplodeAtTransform(Transform? place, ExplosionDef? explosion, Agent? source)
    {
        if (place.Alive() is { } at) Explode(at.Position, at.Up, at.Forward, NavPos.empty, explosion, at.Object, source);
    }

    /// <param name="direction">The direction in which a blast acts that does not act all around.</param>
    /// <param name="place">The place on the ground; empty for a blast in the air.</param>
    public static void Explode(Vector3 centre, Vector3 up, Vector3 direction, NavPos place, ExplosionDef? explosion,
        SceneObject audioObject, Agent? source)
    {
        if (explosion is null) return;
        direction = direction.Normalised();
        HitAgents(centre, direction, explosion, source);
        if (explosion.explosionParticle is { } effect)
        {
            if (place.isValid) effect.PlayAt(place, Maths.LookRotation(up, direction), Vector3.One);
            else effect.PlayAt(centre, Maths.LookRotation(direction, up), Vector3.One);
        }
        AudioEventWrapper.PostEvent(explosion.audioEventId, audioObject.Transform);
        CameraShaker.AddShake(explosion.cameraShake);
    }

    static void HitAgents(Vector3 centre, Vector3 direction, ExplosionDef explosion, Agent? source)
    {
        var (apex, radius, isCone) = (centre, Math.Max(explosion.damageRadius, explosion.knockbackRadius), explosion.angleOfEffect < 180);
        if (isCone && explosion.minorRadius > 0)
        {
            // The cone of the blast begins behind its centre, where it is as wide as the blast is all around.
            var back = explosion.minorRadius / MathF.Sin(explosion.angleOfEffect * Maths.DegreesToRadians);
            apex -= direction * back;
            radius += back;
        }
        var side = source is not null && !explosion.affectsFriendlyUnits ? source.faction.enemy : null;
        var remaining = explosion.maxDamagedAgents;
        var near = ListPool<Agent>.Get();
        // copied, because others may ask for agents when somebody is hit
        near.AddRange(AgentQueries.AgentsInRadiusSorted(apex, radius, side));
        foreach (var target in near)
        {
            var at = target.GetCentre();
            var distance = Vector3.Distance(at, centre);
            if (isCone && distance > explosion.minorRadius && AngleBetween(at - apex, direction) > explosion.angleOfEffect) continue;
            var attack = MakeAttack(explosion, target, distance, source, ref remaining);
            var away = distance > 0 ? (at - centre) / distance : Vector3.UnitY;
            (attack.direction, attack.position) = (at - apex, at - away * target.Radius);
            target.DealDamage(attack);
        }
        ListPool<Agent>.Release(near);
    }

    static float AngleBetween(Vector3 a, Vector3 b) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(a.Normalised(), b), -1, 1)) * Maths.RadiansToDegrees;

    /// <param name="remaining">How many more the blast may hurt.</param>
    static Attack MakeAttack(ExplosionDef explosion, Agent target, float distance, Agent? source, ref int remaining)
    {
        var strength = new AttackSettings(0, 0, 0, stun: 1);
        if (remaining >= 1 && MayAffect(explosion.damageRadius, distance, target, source, explosion.friendlyDamage))
        {
            strength.damage = explosion.damage;
            remaining--;
        }
        if (explosion.knockbackRadius > 0 && MayAffect(explosion.knockbackRadius, distance, target, source, explosion.friendlyKnockback))
        {
            var (share, luck) = (distance / explosion.knockbackRadius, 1 + (Chance.Main.Float() - 0.5f) * 0.075f);
            strength.knockback = luck * Math.Max(0, explosion.maxKnockback) * explosion.normalizedKnockbackFalloff.At(share);
            strength.launchImpulse = luck * Math.Max(0, explosion.maxLaunch) * explosion.normalizedLaunchFalloff.At(share);
            strength.stun = Math.Max(0, explosion.maxStun) * explosion.normalizedStunFalloff.At(share);
        }
        var (multiplier, sound) = (source?.damageMultiplier ?? 1, explosion.attackAudioEventId);
        return new(strength, multiplier, default, default, source, source?.squad, sound, effect: null) { soundEvent = "" };
    }

    /// <summary>Whether a blast reaches somebody and is meant for him. A blast that nobody has caused is meant for all.</summary>
    public static bool MayAffect(float radius, float distance, Agent target, Agent? source, FriendlyMode mode)
    {
        if (source is null) return true;
        if (distance >= radius) return false;
        return target.faction != source.faction || mode switch
        {
            FriendlyMode.FriendlySquads => target.squad != source.squad,
            FriendlyMode.OwnSquad => target != source,
            FriendlyMode.All => true,
            _ => false,
        };
    }

    /// <summary>Throws a soldier through the air, unless his squad stands behind a barn door.</summary>
    public static void PushRagdoll(Agent agent, float force, Vector3 direction)
    {
        if (force < weakestThrow || agent.squad is EnglishSquad { upgradeManager.activeAbility: InvulnerableAbility }) return;
        agent.Get<Ragdoller>()?.Launch(direction * force);
    }
}
