namespace Varnhold.Skerrywar;

/// <summary>
/// All that makes a kind of raiders but for its strength: one entry in <see cref="Raiders.kinds"/>. See <see cref="RaiderNumbers"/>.
/// </summary>
/// <param name="Looks">
/// Names of the pictures that have all his poses, the weakest raiders first. One more for every 20 points of strength; where players never
/// meet the kind, the next one stands.
/// </param>
/// <param name="Arm">Gives him his brain, his weapons and his skills.</param>
sealed record RaiderKind(VikingType Type, string[] Looks, Action<Agent, Strength> Arm)
{
    /// <summary>Pixels that a common raider's picture has for each unit. Whoever has fewer is drawn larger.</summary>
    const float usualGrain = 334;

    /// <summary>Raiders of at least 1.6 throw others about, and are hardly thrown themselves.</summary>
    public float Size { get; init; } = 1;

    /// <summary>How much broader than others he stands, though he is drawn no larger. It takes more to throw him.</summary>
    public float Build { get; init; } = 1;

    /// <summary>Whether he strikes slowly and hard, and whether each of his swings hits twice.</summary>
    public bool IsHeavy { get; init; }
    public bool HitsTwice { get; init; }

    /// <summary>The sound of his death.</summary>
    public string Fall { get; init; } = "Sfx/Viking/Die";

    /// <summary>Heard while a wave sails in which his kind is the strongest, and when it comes ashore.</summary>
    public string WaveMusic { get; init; } = "Mus/VikingSwordWave";
    public string Sting { get; init; } = "Mus/VikingSwordSting";

    /// <param name="look">One of <see cref="Looks"/>.</param>
    public Agent Recruit(int look = 0)
    {
        var agent = Figures.Build(Looks[look], GameLayers.viBodies.number, Size, IsHeavy ? BlowTimes.heavy : BlowTimes.light, HitsTwice);
        agent.baseScale = 1 / Build;
        agent.Object.Add(new VikingAgent { kind = Type });
        var strength = RaiderNumbers.Of(Type).Strength;
        strength.ApplyTo(agent);
        Arm(agent, strength);
        agent.Get<Death>()!.dieSound = Fall;
        // Before Pirate, or he would step ashore rather than leap
        if (agent.Get<CloseCombatBrain>() is not null) agent.Object.Add(new DisembarkAttack());
        agent.Object.Add(new Pirate());    // the first of his orders: while he is aboard, he does nothing else
        Marksmen.GiveTorches(agent.Object, height: Size * usualGrain / Pictures.Named(Looks[look] + ".body").PixelsPerUnit);
        agent.Object.Add(new KillAllEnemies());    // the last order, for when there is nothing left to burn
        return agent;
    }

    /// <summary>The kind in each of its looks, as levels call for it.</summary>
    public VikingReference[] References() => [.. Enumerable.Range(0, Looks.Length).Select(Reference)];

    VikingReference Reference(int look)
    {
        var reference = new VikingReference
        {
            kind = Type, size = Size, bountyCost = RaiderNumbers.Of(Type).Cost, waveMusic = WaveMusic, sting = Sting,
        };
        reference.template = new(() =>
        {
            var viking = Recruit(look).Get<VikingAgent>()!;
            viking.reference = reference;
            return viking;
        });
        _ = new SceneObject(look == 0 ? $"{Type}" : $"{Type} {look + 1}") { reference };
        return reference;
    }
}
