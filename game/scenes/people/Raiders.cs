namespace Varnhold.Skerrywar;

/// <summary>The raiders who come by longship, as templates.</summary>
static class Raiders
{
    /// <summary>Raiders of at least this size throw others about, and are hardly thrown themselves.</summary>
    const float bruteSize = 1.6f;

    /// <summary>How much broader than others some raiders stand, who are drawn no larger. It takes more to throw them.</summary>
    const float twohandedBuild = 1.14f, berserkerBuild = 1.1f;

    /// <summary>Sounds of an axe as big as a head, and of a blade as long as a man.</summary>
    const string heavySwing = "Sfx/English/Tank/Swing", heavyHits = "Sfx/English/Tank";

    const string fall = "Sfx/Viking/Die", heavyFall = "Sfx/English/Tank/Die";

    /// <summary>What one raider of each kind costs in the plan of a raid.</summary>
    static readonly Dictionary<VikingType, int> costs = new()
    {
        [VikingType.Sword] = 1, [VikingType.SwordShield] = 2, [VikingType.Archer] = 2, [VikingType.Tank] = 5,
        [VikingType.AxeThrower] = 3, [VikingType.TankArcher] = 6, [VikingType.Twohanded] = 4, [VikingType.Beserker] = 4,
    };

    /// <summary>All kinds of raiders, for levels to name. Their figures are made when they are first needed.</summary>
    public static readonly IReadOnlyDictionary<VikingType, VikingReference> references =
        costs.ToDictionary(static entry => entry.Key, static entry => Reference(entry.Key, entry.Value));

    static VikingReference Reference(VikingType kind, int cost)
    {
        var reference = new VikingReference { kind = kind, bountyCost = cost };
        reference.template = new(() =>
        {
            var viking = Recruit(kind).Get<VikingAgent>()!;
            viking.reference = reference;
            return viking;
        });
        _ = new SceneObject($"{kind}") { reference };
        return reference;
    }

    public static Agent Recruit(VikingType kind = VikingType.Sword)
    {
        var agent = kind switch
        {
            VikingType.SwordShield => Figure("raider-shield"),
            VikingType.Archer => Figure("raider-archer"),
            VikingType.Tank => Figure("raider-tank", bruteSize, isHeavy: true),
            VikingType.AxeThrower => Figure("raider-axe"),
            VikingType.TankArcher => Figure("raider-tank-archer", bruteSize, isHeavy: true),
            VikingType.Twohanded => Figure("raider-twohanded", isHeavy: true, hitsTwice: true),
            VikingType.Beserker => Figure("raider-berserker", hitsTwice: true),
            _ => Figure("raider-sword"),
        };
        agent.baseScale = kind switch
        {
            VikingType.Twohanded => 1 / twohandedBuild,
            VikingType.Beserker => 1 / berserkerBuild,
            _ => 1,
        };
        agent.Object.Add(new VikingAgent { kind = kind });
        Train(agent, kind);
        agent.Object.Get<Death>()!.dieSound = kind is VikingType.Tank or VikingType.TankArcher ? heavyFall : fall;
        // Before Pirate, or he would step ashore rather than leap
        if (agent.Get<CloseCombatBrain>() is not null) agent.Object.Add(new DisembarkAttack());
        agent.Object.Add(new Pirate());    // the first of his orders: while he is aboard, he does nothing else
        Marksmen.GiveTorches(agent.Object);
        agent.Object.Add(new KillAllEnemies());    // the last order, for when there is nothing left to burn
        return agent;
    }

    static Agent Figure(string look, float size = 1, bool isHeavy = false, bool hitsTwice = false) =>
        Figures.Build(look, GameLayers.viBodies.number, size, isHeavy ? BlowTimes.heavy : BlowTimes.light, hitsTwice);

    /// <summary>Gives each kind of raiders its brain and its skills.</summary>
    static void Train(Agent agent, VikingType kind)
    {
        var person = agent.Object;
        var strength = Strengths.Of(kind);
        strength.ApplyTo(agent);
        switch (kind)
        {
            case VikingType.Archer:
                Marksmen.GiveBow(person, Missiles.raiderArrow, Flights.arrow, Strengths.raiderArcher, "Sfx/Viking/Archer/LetLoose");
                return;
            case VikingType.TankArcher:
                Marksmen.GiveBow(person, Missiles.greatArrow, Flights.greatArrow, Strengths.tankArcher, "Sfx/TankArcher/LetLoose");
                return;
            case VikingType.Tank:
                Figures.AddSwing(agent);
                person.Add(new TankBrain
                {
                    damageSetting = strength.Damage, knockbackSetting = strength.Knockback,
                    swingSound = heavySwing, hitSoundBank = heavyHits,
                });
                return;
        }
        Figures.AddSwing(agent, isWide: kind == VikingType.Twohanded);
        var sword = strength.Sword();
        if (kind == VikingType.Twohanded) (sword.swingSound, sword.hitSoundBank) = (heavySwing, heavyHits);
        person.Add(sword);
        if (kind == VikingType.SwordShield) Figures.AddShield(agent);
        if (kind == VikingType.AxeThrower) Marksmen.GiveAxes(person);
        if (kind == VikingType.Beserker) person.Add(new JumpAttack { attackSettings = Strengths.leap });
    }
}
