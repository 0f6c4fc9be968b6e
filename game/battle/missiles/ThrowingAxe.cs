namespace Varnhold.Skerrywar;

/// <summary>An axe thrown by raiders. It turns over in the air, hits one victim, and bounces off whatever it meets.</summary>
public sealed class ThrowingAxe : Shootable, IContactHandler
{
    const string hitSounds = "Sfx/Viking/Axe";
    const int mostContacts = 4;

    /// <summary>How fast the axe turns, in degrees a second.</summary>
    const float spin = 1500;

    /// <summary>How much longer the axe looks for each unit of its speed.</summary>
    const float stretch = 0.4f;

    /// <summary>Speed that the axe gains when it bounces off people and off the ground.</summary>
    const float springOffPeople = 7, springOffGround = 4;

    static readonly AudioEventReference bounceSound = "Sfx/Viking/Axe/Bounce", splashSound = "Sfx/Viking/Axe/Splash";

    /// <summary>Holds the axe's picture and turns.</summary>
    public Transform rotator = null!;

    /// <summary>Heard where the axe is thrown.</summary>
    public AudioEventReference throwSound = "Sfx/Viking/Axe/Throw";

    BatchedSprite? picture;
    int collisionCount;

    protected override void OnInstantiated()
    {
        base.OnInstantiated();
        picture = rotator.GetBelow<BatchedSprite>(inactive: true);
        projectilingState.AddUpdate(FlyStep);
        projectilingState.AddUpdate(CheckWater);
        tumblingState.AddUpdate(CheckWater);
    }

    protected override void OnUpdate()
    {
        if (!projectilingState.isActive) return;
        rotator.LocalRotation *= Maths.Euler(spin * Time.Delta, 0, 0);
        Transform.LocalScale = new(1, 1, 1 + flight.velocity.Length() * stretch * Time.Scale);
        picture?.RefreshScale();
    }

    void FlyStep()
    {
        var from = flight.position;
        flight.Step();
        var way = flight.position - from;
        if (!Physics.Raycast(from, way, out var hit, way.Length(), CurrentMask))
        {
            MoveAlong();
            return;
        }
        if (hit.Object.Layer != targetLayer)
        {
            DustParticles.Emit(hit.Point);
            Bounce(hit.Normal, hit.Normal * springOffGround);
            return;
        }
        if (hit.Collider.Get<Agent>() is not { alive.isActive: true } victim)
        {
            ReturnToPool();
            return;
        }
        victim.DealDamage(MakeAttack(hit.Point, hitSounds, PrefabManager.Instance.hitEffect));
        // a shield may have made the axe bounce already
        if (!tumblingState.isActive) Bounce(Vector3.UnitY, Vector3.UnitY * springOffPeople);
    }

    /// <param name="extra">Speed that is added to what the bounce leaves the axe.</param>
    public void Bounce(Vector3 normal, Vector3 extra)
    {
        FightSounds.PlayCombatEvent(bounceSound, this);
        collisionCount = 0;
        Transform.LocalScale = Vector3.One;
        picture?.RefreshScale();
        var velocity = Vector3.Reflect(flight.velocity, normal.Normalised()) + extra * Chance.Main.Float(0.8f, 1.2f);
        Tumble(velocity, Vector3.UnitX * Chance.Main.Int(-10000, 10000));
    }

    void CheckWater()
    {
        if (!IsUnderWater || !Object.Active) return;
        FightSounds.PlayCombatEvent(splashSound, this);
        PrefabManager.Instance.splash?.PlayAt(WaterSurface, Vector3.UnitY);
        ReturnToPool();
        CameraShaker.AddShake(0.02f);
    }

    public void OnContact(Contact contact)
    {
        if (tumblingState.isActive && ++collisionCount > mostContacts) ReturnToPool();
    }

    public void OnContactStay(Contact contact)
    {
        if (tumblingState.isActive) ReturnToPool();
    }
}
