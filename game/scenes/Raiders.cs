namespace Varnhold.Skerrywar;

/// <summary>Those who come by longship, as templates.</summary>
static class Raiders
{
    /// <summary>Who is as large as this throws others about, and is hardly thrown himself.</summary>
    const float bruteSize = 1.6f;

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
        agent.Object.Add(new VikingAgent { kind = kind });
        Train(agent, kind);
        Marksmen.GiveTorches(agent.Object);
        agent.Object.Add(new KillAllEnemies());    // once there is nothing left to burn
        return agent;
    }

    static Agent Figure(string look, float size = 1, bool isHeavy = false, bool hitsTwice = false) =>
        Figures.Build(look, GameLayers.viBodies.number, size, isHeavy ? BlowTimes.heavy : BlowTimes.light, hitsTwice);

    /// <summary>Gives each kind its brain and what else it knows to do.</summary>
    static void Train(Agent agent, VikingType kind)
    {
        var person = agent.Object;
        switch (kind)
        {
            case VikingType.Archer:
                Marksmen.GiveBow(person, Missiles.raiderArrow, Flights.arrow, Strengths.raiderArcher, "Sfx/Viking/Archer/LetLoose");
                break;
            case VikingType.TankArcher:
                Marksmen.GiveBow(person, Missiles.greatArrow, Flights.greatArrow, Strengths.tankArcher, "Sfx/TankArcher/LetLoose");
                break;
            case VikingType.Tank:
                Figures.AddSwing(agent);
                person.Add(new TankBrain { damageSetting = 0.9f, knockbackSetting = 4 });
                break;
            case VikingType.AxeThrower:
                Figures.AddSwing(agent);
                person.Add(Strengths.Sword());
                Marksmen.GiveAxes(person);
                break;
            case VikingType.Beserker:
                Figures.AddSwing(agent);
                person.Add(Strengths.Sword());
                person.Add(new JumpAttack { attackSettings = new(0.6f, 2, 0, 1) });
                break;
            default:
                Figures.AddSwing(agent, isWide: kind == VikingType.Twohanded);
                person.Add(Strengths.Sword());
                break;
        }
    }
}
