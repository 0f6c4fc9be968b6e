namespace Varnhold.Skerrywar;

/// <summary>The skills that each class of squads learns, as templates.</summary>
static class Skills
{
    /// <summary>Seconds that a squad has to wait after its skill.</summary>
    const float rest = 30;

    /// <summary>Layers that stop people and missiles.</summary>
    public static readonly int solid = GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask;

    /// <summary>Layers that stop a volley, which flies over houses, however near they are.</summary>
    static readonly int rock = GameLayers.voxels.mask | GameLayers.moduleSurfacesMask;

    public static readonly ArcheryFocusAbility volley = Abilities.Aimed(new ArcheryFocusAbility
    {
        _abilityNameTerm = "TABLE/SKILL/2/NAME", _tooltipDescription = "TABLE/SKILL/2_1/TEXT",
        _iconSprite = Pictures.Named("ability-volley"),
        abilityFrom = AbilitySource.SKILL, _cooldownPeriod = rest, _cancelMoveOnUse = true,
        levelSettings = [Arrows(4, 0.3f, 0.3f), Arrows(6, 0.4f, 0.5f), Arrows(13, 0.8f, 0.8f)],
    }, AimWay.Volley, new ArcheryTargeter { trajectoryCalculator = Flights.volley, layers = rock });

    public static readonly PlungeAttackAbility leap = Abilities.Aimed(new PlungeAttackAbility
    {
        _abilityNameTerm = "TABLE/SKILL/3/NAME", _tooltipDescription = "TABLE/SKILL/3_1/TEXT",
        _iconSprite = Pictures.Named("ability-plunge"),
        abilityFrom = AbilitySource.SKILL, _cooldownPeriod = rest, _blocksMove = true, landPositionError = 0.08f,
        levelSettings = [new(1.3f, Blasts.landing[0]), new(2.3f, Blasts.landing[1]), new(6, Blasts.landing[2])],
    }, AimWay.Leap, new CliffDropTargeter { layers = solid }, Arc(0.45f));

    public static readonly PikeChargeAbility charge = Abilities.Aimed(new PikeChargeAbility
    {
        _abilityNameTerm = "TABLE/SKILL/4/NAME", _tooltipDescription = "TABLE/SKILL/4_1/TEXT",
        _iconSprite = Pictures.Named("ability-charge"),
        abilityFrom = AbilitySource.SKILL, _cooldownPeriod = rest, _blocksMove = true,
        // A soldier who is run down need not die of it: a stab alone does more harm.
        levelSettings =
        [
            new(new(-0.35f, 1.4f, 0, -0.15f), range: 2.5f), new(new(-0.17f, 1.8f, 0, 0.15f)),
            new(new(-0.1f, 2, 0, 0.3f), range: 5, speed: 5),
        ],
    }, AimWay.Charge, new LineChargeTargeter());

    static ArcheryFocusComponent.Settings Arrows(int count, float damage, float stun) =>
        new(Flights.volley, count, new(damage, 0.6f, 0, stun));

    /// <summary>A solver for leaps and throws that rise to a given height.</summary>
    public static HeightBasedProjectileSolver Arc(float height) => new() { projectilePeakHeight = height };
}
