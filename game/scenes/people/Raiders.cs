namespace Varnhold.Skerrywar;

/// <summary>
/// The raiders who come by longship. How strong each kind is stands in <c>content/levels/raiders.tsv</c>. One who costs as much there as
/// four others is worth four of them in a fight: <c>bench -- fights</c> tells whether that holds.
/// </summary>
static class Raiders
{
    const float bruteSize = 1.6f;

    /// <summary>Sounds of an axe as big as a head, and of a blade as long as a man.</summary>
    const string heavySwing = "Sfx/English/Tank/Swing", heavyHits = "Sfx/English/Tank", heavyFall = "Sfx/English/Tank/Die";

    /// <summary>
    /// All kinds. An untrained squad wears so little that each of their blows does half as much again, see <see cref="Armor"/>.
    /// </summary>
    public static readonly IReadOnlyList<RaiderKind> kinds =
    [
        new(VikingType.Sword, Looks("sword", 1, 2, 3, 4), static (agent, strength) => GiveSword(agent, strength)),
        new(VikingType.SwordShield, Looks("shield", 1, 2, 3, 4), static (agent, strength) =>
        {
            GiveSword(agent, strength);
            Figures.AddShield(agent);
        }),
        new(VikingType.Archer, Looks("archer", 1, 2, 3, 4), static (agent, _) => Marksmen.GiveBow(
            agent.Object, Missiles.raiderArrow, Flights.arrow, Strengths.raiderArcher, "Sfx/Viking/Archer/LetLoose")),
        new(VikingType.Tank, Looks("tank", 1, 1, 3, 4), static (agent, strength) =>
        {
            Figures.AddSwing(agent);
            agent.Object.Add(new TankBrain
            {
                damageSetting = strength.Damage, knockbackSetting = strength.Knockback, swingSound = heavySwing, hitSoundBank = heavyHits,
            });
        })
        { Size = bruteSize, IsHeavy = true, Fall = heavyFall },
        new(VikingType.AxeThrower, Looks("axe", 1, 1, 3, 4), static (agent, strength) =>
        {
            GiveSword(agent, strength);
            Marksmen.GiveAxes(agent.Object);
        }),
        new(VikingType.TankArcher, Looks("tank-archer", 1, 1, 1, 4), static (agent, _) => Marksmen.GiveBow(
            agent.Object, Missiles.greatArrow, Flights.greatArrow, Strengths.tankArcher, "Sfx/TankArcher/LetLoose"))
        { Size = bruteSize, IsHeavy = true, Fall = heavyFall },
        new(VikingType.Twohanded, Looks("twohanded", 1, 4), static (agent, strength) =>
        {
            var sword = GiveSword(agent, strength, isWide: true);
            (sword.swingSound, sword.hitSoundBank) = (heavySwing, heavyHits);
        })
        { Build = 1.14f, IsHeavy = true, HitsTwice = true },
        new(VikingType.Beserker, Looks("berserker", 1), static (agent, strength) =>
        {
            GiveSword(agent, strength);
            agent.Object.Add(new JumpAttack { attackSettings = Strengths.leap });
        })
        { Build = 1.1f, HitsTwice = true },
    ];

    /// <summary>
    /// All kinds of raiders in all their looks, the weakest first, for levels to name. Their figures are made when they are first needed.
    /// </summary>
    public static IReadOnlyDictionary<VikingType, VikingReference[]> references => made.Value;

    static readonly Lazy<Dictionary<VikingType, VikingReference[]>> made =
        new(static () => kinds.ToDictionary(static kind => kind.Type, static kind => kind.References()));

    public static Agent Recruit(VikingType type = VikingType.Sword) => kinds.First(kind => kind.Type == type).Recruit();

    /// <summary>Names of a kind's pictures, for each 20 points of strength.</summary>
    /// <param name="steps">1: as he first comes. 2: in fur. 3: in iron, with a plume. 4: with a mane and a cloak.</param>
    static string[] Looks(string kind, params int[] steps) =>
        Array.ConvertAll(steps, step => step == 1 ? $"raider-{kind}" : $"raider-{kind}-{step}");

    static Swordsman GiveSword(Agent agent, Strength strength, bool isWide = false)
    {
        Figures.AddSwing(agent, isWide);
        var sword = strength.Sword();
        agent.Object.Add(sword);
        return sword;
    }
}
