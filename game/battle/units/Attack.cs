namespace Varnhold.Skerrywar;

/// <summary>One hit on its way from the attacker to the victim.</summary>
public struct Attack
{
    public AttackSettings settings;

    /// <summary>The direction of the hit. Its length does not matter.</summary>
    public Vector3 direction;

    /// <summary>What deals the hit: a part of a soldier, a missile or an ability.</summary>
    public Component? source;

    public Squad? squad;

    /// <summary>Where the hit is seen, in the world.</summary>
    public Vector3 position;

    /// <summary>Both parts of the name of the hit's sound.</summary>
    public string soundGroup, soundEvent;

    /// <summary>Set by a responder that turns the hit away: then it never happened.</summary>
    public bool ignored;

    public ReusableEffect? effect;

    public Attack(AttackSettings settings, float multiplier, Vector3 direction, Vector3 position,
        Component? source, Squad? squad, string soundGroup, ReusableEffect? effect)
    {
        this.settings = settings;
        this.settings.damage *= multiplier;
        this.direction = direction;
        this.position = position;
        this.source = source;
        this.squad = squad;
        this.soundGroup = soundGroup;
        this.effect = effect;
        soundEvent = "Hit";
    }

    /// <summary>A hit that stuns as much as a usual blow.</summary>
    public Attack(float damage, float multiplier, float knockback, float launchImpulse, Vector3 direction,
        Vector3 position, Component? source, Squad? squad, string soundGroup, ReusableEffect? effect)
        : this(new(damage, knockback, launchImpulse, stun: 1), multiplier, direction, position, source, squad, soundGroup, effect) { }

    public float damage
    {
        readonly get => settings.damage;
        set => settings.damage = value;
    }

    public float knockback
    {
        readonly get => settings.knockback;
        set => settings.knockback = value;
    }

    public float launchImpulse
    {
        readonly get => settings.launchImpulse;
        set => settings.launchImpulse = value;
    }

    public float stun
    {
        readonly get => settings.stun;
        set => settings.stun = value;
    }

    public readonly string soundName => $"{soundGroup}/{soundEvent}";

    public readonly bool hasSound => soundGroup != "" && soundEvent != "";

    /// <summary>The agent who deals the hit, if there is one and he is still there.</summary>
    public readonly Agent? attacker => source.Alive() switch
    {
        ActiveAbility => (squad as EnglishSquad)?.HeroAgent,
        Agent agent => agent,
        AgentComponent component => component.GetAgent(),
        Shootable missile => missile.shooter.Target,
        _ => null,
    };
}
