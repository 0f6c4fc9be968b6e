namespace Varnhold.Skerrywar;

/// <summary>What causes a blast.</summary>
public enum ExplosionSource { Bomb = 0, Plunge = 1, Hammer = 2, House = 3, Other = 4 }

/// <summary>Who of his own side is hit by a soldier's blast.</summary>
public enum FriendlyMode
{
    None = 0,
    FriendlySquads = 1,
    /// <summary>Everybody but the soldier himself.</summary>
    OwnSquad = 2,
    All = 3,
}

/// <summary>The strength of one kind of blast, and what is seen and heard of it.</summary>
public sealed class ExplosionDef : DataAsset
{
    public ExplosionSource source = ExplosionSource.Other;

    /// <summary>Damage to each victim within the radius, up to a certain number of them.</summary>
    public float damage = 2, damageRadius = 0.5f;
    public int maxDamagedAgents = 4;

    /// <summary>
    /// How fast the blast throws back a victim in its middle, and how far it reaches. The curve says what is left of that elsewhere; at 1,
    /// which is the radius, it is least.
    /// </summary>
    public float maxKnockback = 10, knockbackRadius = 2;
    public Curve normalizedKnockbackFalloff = Curve.Linear((0, 1), (1, 0.2f));

    /// <summary>How hard the blast throws victims into the air.</summary>
    public float maxLaunch = 10;
    public Curve normalizedLaunchFalloff = Curve.Linear((0, 1), (1, 0.2f));

    public float maxStun = 1;
    public Curve normalizedStunFalloff = Curve.Linear((0, 1), (1, 1));

    public FriendlyMode friendlyDamage = FriendlyMode.All, friendlyKnockback = FriendlyMode.All;

    /// <summary>Degrees to each side of its direction in which the blast acts; 180 is all around.</summary>
    public float angleOfEffect = 180;

    /// <summary>Radius in which a blast that does not act all around hits everybody, wherever he stands.</summary>
    public float minorRadius;

    public ReusableParticle? explosionParticle;
    public AudioEventReference audioEventId = AudioEventReference.none;

    /// <summary>Heard for each victim.</summary>
    public string attackAudioEventId = "";

    public float cameraShake = 0.25f;

    public bool affectsFriendlyUnits => friendlyDamage > FriendlyMode.None || friendlyKnockback > FriendlyMode.None;
}
