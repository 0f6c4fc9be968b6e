using Proto;

namespace Varnhold.Skerrywar;

/// <summary>All that squads can do besides fighting, as templates.</summary>
static class Abilities
{
    public static readonly MineAbility buriedPot = Aimed(new MineAbility
    {
        _abilityNameTerm = "ABILITY/BURIED_POT/NAME", _tooltipDescription = "ABILITY/BURIED_POT/TEXT",
        _iconSprite = Pictures.Named("ability-buried"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 12, _blocksMove = true,
        minePrefab = Mines.mine,
        settingsAtLevel =
            [new(Blasts.buriedPot[0], charges: 2), new(Blasts.buriedPot[1], charges: 3), new(Blasts.buriedPot[2], charges: 4)],
    }, AimWay.Walk, new AdjacencyTargeter { allowSelf = true });

    static readonly JoystickMoveAbility move = Plain(new JoystickMoveAbility
    {
        _abilityNameTerm = "ABILITY/MOVE/NAME", _tooltipDescription = "ABILITY/MOVE/TEXT", _iconSprite = Pictures.Named("ability-move"),
        _cooldownPeriod = 0, useAudioId = AudioEventReference.none, cursorPrefab = Cursors.forSpots,
    });

    public static readonly ReplenishAbility refill = Plain(new ReplenishAbility
    {
        _abilityNameTerm = "ABILITY/REFILL/NAME", _tooltipDescription = "ABILITY/REFILL/TEXT",
        _iconSprite = Pictures.Named("ability-refill"),
        abilityFrom = AbilitySource.Replenish, _cooldownPeriod = 20, layerMask = GameLayers.cursorMask,
    });

    public static readonly CallTroopsAbility rally = Plain(new CallTroopsAbility
    {
        _abilityNameTerm = "ABILITY/RALLY/NAME", _tooltipDescription = "ABILITY/RALLY/TEXT", _iconSprite = Pictures.Named("ability-horn"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 15, layerMask = GameLayers.cursorMask,
    });

    public static readonly InvulnerableAbility barnDoor = Plain(new InvulnerableAbility
    {
        _abilityNameTerm = "ABILITY/BARN_DOOR/NAME", _tooltipDescription = "ABILITY/BARN_DOOR/TEXT",
        _iconSprite = Pictures.Named("ability-door"),
        abilityFrom = AbilitySource.ITEM, _cooldownPeriod = 25, durationAtLevel = [1.8f, 3, 4.2f],
    }, new SquadParticleDistributer { particle = FightEffects.barnDoor, frequencyPerAgent = 1.5f, Enabled = false });

    /// <summary>Leaves the island by ship.</summary>
    public static readonly EvacuateAbility getAway = Plain(new EvacuateAbility
    {
        _abilityNameTerm = "ABILITY/GET_AWAY/NAME", _tooltipDescription = "ABILITY/GET_AWAY/TEXT", _iconSprite = Pictures.Named("ship"),
        _effectDuration = -1, _cooldownPeriod = 0, _cancelEffectOnMove = true, layerMask = GameLayers.longships.mask,
    });

    /// <summary>Abilities that come with a skill, or with something that a hero carries, by their numbers in the tables.</summary>
    static readonly (HeroUpgradeTypeEnum kind, int configId, UpgradeComponent ability)[] learnt =
    [
        (HeroUpgradeTypeEnum.Skill, 2, Skills.volley), (HeroUpgradeTypeEnum.Skill, 3, Skills.leap),
        (HeroUpgradeTypeEnum.Skill, 4, Skills.charge),
        (HeroUpgradeTypeEnum.Item, 1, rally), (HeroUpgradeTypeEnum.Item, 2, Skills.firePot),
        (HeroUpgradeTypeEnum.Item, 3, buriedPot), (HeroUpgradeTypeEnum.Item, 4, Skills.quake),
        (HeroUpgradeTypeEnum.Item, 6, Skills.magpie), (HeroUpgradeTypeEnum.Item, 7, barnDoor),
    ];

    /// <summary>An ability that is aimed at spots.</summary>
    /// <param name="way">How the ability gets to its target, which the player sees while he aims.</param>
    /// <param name="targeter">Knows which spots are possible targets.</param>
    /// <param name="parts">Other components of the ability.</param>
    public static T Aimed<T>(T ability, AimWay way, Component targeter, params ReadOnlySpan<Component> parts)
        where T : NavSpotTargetableAbility
    {
        ability.targetNavspotPrefab = GroundMarks.target;
        ability.navSpotCursorPrefab = Cursors.forSpots;
        Plain(ability, [targeter, .. parts]).Object.Add(GroundMarks.Aim(way));
        return ability;
    }

    public static T Plain<T>(T ability, params ReadOnlySpan<Component> parts) where T : ActiveAbility
    {
        var place = new SceneObject(typeof(T).Name) { ability };
        foreach (var part in parts) place.Add(part);
        return ability;
    }

    /// <summary>Tells which abilities all squads have, and which come with a hero's upgrade.</summary>
    public static void Teach()
    {
        PrefabManager.Instance.universalUpgrades = [move, refill, getAway];
        foreach (var (kind, configId, ability) in learnt) HeroUpgrades.Find(kind, configId)?.AbilityPrefab = ability.Object;
    }
}
