namespace Varnhold.Skerrywar;

/// <summary>What causes a blast.</summary>
public enum ExplosionSource { Bomb = 0, Plunge = 1, Hammer = 2, House = 3, Other = 4 }

/// <summary>Who of his own side is hit by somebody's blast.</summary>
public enum FriendlyMode
{
    None = 0,
    FriendlySquads = 1,
    /// <summary>Everybody but himself.</summary>
    OwnSquad = 2,
    All = 3,
}

/// <summary>How strong one kind of blast is, and what is seen and heard of it.</summary>
public sealed class ExplosionDef : DataAsset
{
    public ExplosionSource source = ExplosionSource.Other;

    /// <summary>For each of those who are near enough, up to so many of them.</summary>
    public float damage = 2, damageRadius = 0.5f;
    public int maxDamagedAgents = 4;

    /// <summary>In the middle of the blast. The curve says what is left of it elsewhere: at 1, that is at the radius, least.</summary>
    public float maxKnockback = 10, knockbackRadius = 2;
    public Curve normalizedKnockbackFalloff = Curve.Linear((0, 1), (1, 0.2f));

    /// <summary>How high it throws people.</summary>
    public float maxLaunch = 10;
    public Curve normalizedLaunchFalloff = Curve.Linear((0, 1), (1, 0.2f));

    public float maxStun = 1;
    public Curve normalizedStunFalloff = Curve.Linear((0, 1), (1, 1));

    public FriendlyMode friendlyDamage = FriendlyMode.All, friendlyKnockback = FriendlyMode.All;

    /// <summary>Degrees to each side in which it acts; 180 is all around.</summary>
    public float angleOfEffect = 180;

    /// <summary>If it doesn't act all around: who is this near is hit wherever he stands.</summary>
    public float minorRadius;

    public ReusableParticle? explosionParticle;
    public AudioEventReference audioEventId = AudioEventReference.none;

    /// <summary>Heard for each who is hit.</summary>
    public string attackAudioEventId = "";

    public float cameraShake = 0.25f;

    public bool affectsFriendlyUnits => friendlyDamage > FriendlyMode.None || friendlyKnockback > FriendlyMode.None;
}
