namespace Varnhold.Skerrywar;

/// <summary>Burns in a raider's hand, and then on the roof of a house.</summary>
public sealed class Torch : SelfPoolingPrefab
{
    /// <summary>How far from the middle of a roof it may come down.</summary>
    const float scatter = 0.1f;

    public float projectileGravityScale = 1.1f;

    /// <summary>How fast the torch turns end over end, in degrees a second.</summary>
    public float rotationSpeed = 500;

    public AudioEventReference throwSound = "Sfx/Torch/Throw", impactSound = AudioEventReference.none;

    /// <summary>Effect where the torch lands.</summary>
    public ReusableParticle? impactEffect;

    public float impactShake = 0.25f;

    readonly WeakRef<House> targetHouse = new();
    readonly BallisticFlight trajectory = new();
    IProjectileSolver solver = null!;
    Quaternion flightRotation = Quaternion.Identity;

    public bool flying { get; private set; }

    protected override void OnCreate() => solver = Get<IProjectileSolver>()!;

    protected override void OnEnable() => flying = false;

    /// <summary>Throws the torch from the hand at a house.</summary>
    public void Throw(Vector3 from, House house)
    {
        targetHouse.Target = house;
        var target = house.smokePoint + Chance.Main.InUnitSphere().Flatten() * scatter;
        trajectory.Launch(from, target, Physics.Gravity.Y * projectileGravityScale, solver);
        flightRotation = Maths.LookRotation((target - from).Flatten());
        house.TorchThrown(this);
        FightSounds.PlayCombatEvent(throwSound, this);
        ReturnToParent();
        Transform.SetPose(from, flightRotation);
        flying = true;
    }

    protected override void OnUpdate()
    {
        if (!flying) return;
        trajectory.Advance();
        Transform.SetPose(trajectory.Position, flightRotation * Maths.Euler(trajectory.Elapsed * rotationSpeed, 0, 0));
        if (trajectory.IsFinished) Land();
    }

    void Land()
    {
        flying = false;
        FightSounds.PlayCombatEvent(impactSound, this);
        CameraShaker.AddShake(impactShake);
        impactEffect?.PlayAt(Transform.Position, Vector3.UnitY);
        targetHouse.Target?.TorchLanded(this);
        ReturnToPool();
    }
}
