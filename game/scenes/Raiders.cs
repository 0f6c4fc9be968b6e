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
        agent.Object.Add(new KillAllEnemies());
        Train(agent.Object, kind);
        return agent;
    }

    static Agent Figure(string look, float size = 1, bool isHeavy = false, bool hitsTwice = false) =>
        Figures.Build(look, GameLayers.viBodies.number, size, isHeavy ? BlowTimes.heavy : BlowTimes.light, hitsTwice);

    /// <summary>Gives each kind its brain and what else it knows to do.</summary>
    static void Train(SceneObject person, VikingType kind)
    {
        switch (kind)
        {
            case VikingType.Archer:
            case VikingType.TankArcher:
                person.Add(new Follower());
                break;
            case VikingType.Tank:
                person.Add(new TankBrain { damageSetting = 0.9f, knockbackSetting = 4 });
                break;
            default:
                person.Add(Strengths.Sword());
                break;
        }
    }
}
