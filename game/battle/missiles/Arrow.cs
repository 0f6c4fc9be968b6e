namespace Varnhold.Skerrywar;

/// <summary>The arrow of archers on both sides. It wounds one victim, and sticks in, breaks on or glances off everything else.</summary>
public sealed class Arrow : PointedMissile
{
    /// <summary>
    /// An archer looks past the edge of the height on which he stands, and his bow is a little lower than his eyes. So an arrow that he
    /// shoots downwards clears the rock up to here.
    /// </summary>
    const float pastTheEdge = 0.4f;

    static readonly AudioEventReference bounceSound = "Sfx/Juice/ImpactArrowGroundBounce", smashSound = "Sfx/Juice/ImpactArrowGroundSmash";

    /// <summary>Heard when the arrow sticks in a shield.</summary>
    public AudioEventReference shieldStickSound = "Sfx/Juice/ImpactArrowShieldStick";

    /// <summary>Called when the arrow comes down on something that is no enemy. To be set after each shot.</summary>
    [NotCloned] public Action<Arrow>? onGroundHit;

    /// <summary>Where the arrow started, if it was shot downwards.</summary>
    Vector3? edge;

    protected override int mostContacts => 3;

    public override void Shoot(Agent shooter, Vector3 velocity, ProjectileSettings settings, AttackSettings attack, int risingMask,
        int fallingMask)
    {
        (onGroundHit, collisionCount) = (null, 0);
        base.Shoot(shooter, velocity, settings, attack, risingMask, fallingMask);
        edge = velocity.Y < 0 ? flight.position : null;
    }

    protected override void FlyStep()
    {
        var isAtTheEdge = edge is { } start && Vector3.Distance(flight.position, start) < pastTheEdge;
        if (!Ahead(isAtTheEdge ? CurrentMask & ~GameLayers.voxels.mask : CurrentMask, out var hit))
        {
            flight.Step();
            MoveAlong();
            return;
        }
        projectilingState.Deactivate();
        if (hit.Object.Layer == targetLayer) HitSomebody(hit);
        else HitGround(hit);
    }

    bool Ahead(int mask, out RayHit hit) =>
        Physics.Raycast(flight.position, flight.velocity, out hit, flight.velocity.Length() * Time.PhysicsStep, mask);

    void HitSomebody(in RayHit hit)
    {
        if (hit.Collider.Get<Agent>() is { } victim)
        {
            var killed = victim.DealDamage(MakeAttack(hit.Point, hitSounds, PrefabManager.Instance.hitEffect));
            CameraShaker.AddShake(0.02f);
            if (!killed && Object.Active && !tumblingState.isActive)    // otherwise a shield has dealt with the arrow
            {
                Bounce((hit.Normal - flight.velocity).Normalised());
                return;
            }
            if (tumblingState.isActive) return;
        }
        ReturnToPool();
    }

    /// <summary>Lets the arrow stick, break or bounce off. The steeper it comes down, the sooner it sticks or breaks.</summary>
    void HitGround(in RayHit hit)
    {
        onGroundHit?.Invoke(this);
        if (Chance.Main.Float() >= Vector3.Dot(-flight.velocity.Normalised(), hit.Normal)) Bounce(hit.Normal);
        else if (Chance.Main.Float() > 0.5f && Ahead(groundMask, out var ground)) Stick(ground, shake: 0.05f);
        else Smash(hit.Point, hit.Normal);
    }

    public void Smash(Vector3 point, Vector3 normal)
    {
        FightSounds.PlayCombatEvent(smashSound, this);
        arrowSmash?.PlayAt(point, normal);
        ReturnToPool();
        CameraShaker.AddShake(0.02f);
    }

    public void Bounce(Vector3 normal)
    {
        Transform.LocalScale = Vector3.One;
        FightSounds.PlayCombatEvent(bounceSound, this);
        Tumble(Vector3.Reflect(flight.velocity, normal.Normalised()), rigidBody.AngularVelocity + Chance.Main.InUnitSphere() * 1000);
    }
}
