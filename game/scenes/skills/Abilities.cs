namespace Varnhold.Skerrywar;

/// <summary>What every squad can do besides fighting, as templates, and who learns the other abilities.</summary>
static class Abilities
{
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
        (HeroUpgradeTypeEnum.Item, 1, Gear.rally), (HeroUpgradeTypeEnum.Item, 2, Gear.firePot),
        (HeroUpgradeTypeEnum.Item, 3, Gear.buriedPot), (HeroUpgradeTypeEnum.Item, 4, Gear.quake),
        (HeroUpgradeTypeEnum.Item, 6, Gear.magpie), (HeroUpgradeTypeEnum.Item, 7, Gear.barnDoor),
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
