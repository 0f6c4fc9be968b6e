/*
 * Builds the templates of the abilities that come with carried things, once, and keeps them in
 * static fields. Those used without aiming go through Abilities.Plain, which puts the ability and
 * its extra components on one scene object; those thrown or used at a spot go through
 * Abilities.Aimed, which adds a targeter and an aiming mark as well. Abilities.Teach later hands
 * these scene objects to the hero upgrades by kind and number. Blast strengths come from Blasts,
 * whose arrays run from the lowest level up, so the lists of settings here keep the same order.
 */
namespace Varnhold.Skerrywar;

/// <summary>What heroes do with the things that they carry, as templates.</summary>
static class Gear
{
    public static readonly CallTroopsAbility rally = Abilities.Plain(new CallTroopsAbility
    {
        _abilityNameTerm = "ABILITY/RALLY/NAME", _tooltipDescription = "ABILITY/RALLY/TEXT", _iconSprite = Pictures.Named("ability-horn"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 15, layerMask = GameLayers.cursorMask,
    });

    /// <summary>
    /// The particle distributer starts disabled, so the doors don't show until something enables
    /// it.
    /// </summary>
    public static readonly InvulnerableAbility barnDoor = Abilities.Plain(new InvulnerableAbility
    {
        _abilityNameTerm = "ABILITY/BARN_DOOR/NAME", _tooltipDescription = "ABILITY/BARN_DOOR/TEXT",
        _iconSprite = Pictures.Named("ability-door"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 25, durationAtLevel = [1.8f, 3, 4.2f],
    }, new SquadParticleDistributer { particle = FightEffects.barnDoor, frequencyPerAgent = 3, maxFrequency = 36, Enabled = false });

    /// <summary>
    /// The targeter also accepts the squad's own spot. Each level adds one charge, while damage
    /// climbs from 0.45 to 0.75 and 1.
    /// </summary>
    public static readonly MineAbility buriedPot = Abilities.Aimed(new MineAbility
    {
        _abilityNameTerm = "ABILITY/BURIED_POT/NAME", _tooltipDescription = "ABILITY/BURIED_POT/TEXT",
        _iconSprite = Pictures.Named("ability-buried"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 12, _blocksMove = true,
        minePrefab = Mines.mine,
        settingsAtLevel =
            [new(Blasts.buriedPot[0], charges: 2), new(Blasts.buriedPot[1], charges: 3), new(Blasts.buriedPot[2], charges: 4)],
    }, AimWay.Walk, new AdjacencyTargeter { allowSelf = true });

    /// <summary>
    /// The second level adds no charge, only a stronger blast: damage 1 instead of 0.7, radius 0.65
    /// instead of 0.6. Armoury makes a pool from this projectile before the first throw.
    /// </summary>
    public static readonly BombAbility firePot = Abilities.Aimed(new BombAbility
    {
        _abilityNameTerm = "ABILITY/FIRE_POT/NAME", _tooltipDescription = "ABILITY/FIRE_POT/TEXT",
        _iconSprite = Pictures.Named("ability-firepot"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 10, _cancelMoveOnUse = true, projectilePrefab = Pot(),
        settingsAtLevel = [new(Blasts.firePot[0], charges: 2), new(Blasts.firePot[1], charges: 2), new(Blasts.firePot[2], charges: 3)],
    }, AimWay.Throw, new BallisticTargeter { layers = Skills.solid }, Skills.Arc(0.8f));

    /// <summary>
    /// The settings are made from Blasts.quake one by one, so the number of levels follows that
    /// array.
    /// </summary>
    public static readonly GroundPoundAbility quake = Abilities.Aimed(new GroundPoundAbility
    {
        _abilityNameTerm = "ABILITY/QUAKE/NAME", _tooltipDescription = "ABILITY/QUAKE/TEXT", _iconSprite = Pictures.Named("ability-quake"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 25, _blocksMove = true,
        levelSettings = Array.ConvertAll(Blasts.quake, static blow => new GroundPoundComponent.Settings(blow)),
    }, AimWay.Leap, new NavigationTargeter { distance = 2.2f }, Skills.Arc(0.5f));

    /// <summary>Finds some coins after each battle, nobody knows where.</summary>
    public static readonly PhilosophersStoneAbility magpie = new SceneObject("Magpie").Add<PhilosophersStoneAbility>();

    /// <summary>
    /// The sparks sit beside the tumbling part, not in it, so they don't spin with the pot.
    /// </summary>
    static BombProjectile Pot()
    {
        const int sparksPerSecond = 50;
        SceneObject picture = new("Picture") { Missiles.Drawn("fire-pot"), new BatchedSprite() }, tumbling = new("Pot") { picture };
        var pot = new BombProjectile
        {
            visible = tumbling, rotator = tumbling.Transform, angularVelocity = 500,
            explosionDefinition = Blasts.firePot[0], droppedExplosion = Blasts.droppedPot,
        };
        // Nothing needs to keep this object, since the returned component belongs to it and leads
        // back to it.
        _ = new SceneObject("Fire pot")
        {
            pot, tumbling,
            new SceneObject("Sparks", GameLayers.background.number)
            {
                new ParticleEffect
                {
                    // With lives of 0.2 to 0.45 seconds, about 50 * 0.325 = 16 sparks are in the
                    // air at once. They wait for a call to play.
                    PlaysOnWake = false, Rate = sparksPerSecond, Life = (0.2f, 0.45f), Speed = (0, 0.2f),
                    Shape = EmitShape.Ball(0.04f), Pull = new(0, 0.6f, 0),
                    Size = (0.015f, 0.04f), SizeOverLife = Curve.Linear((0, 1), (1, 0.2f)),
                    Sprites = Effects.Frames("spark"), Colours = new((0, Colour.Hex("ff8f35")), (1, Colour.Hex("ffd56e"))),
                },
            },
        };
        return pot;
    }
}
