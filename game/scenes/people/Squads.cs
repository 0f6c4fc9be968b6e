namespace Varnhold.Skerrywar;

/// <summary>Squads, as templates, and the heroes who lead them.</summary>
static class Squads
{
    /// <param name="kind">The kind whose voices answer the player. The soldiers themselves are those of the hero.</param>
    /// <param name="hero">The hero who is going to lead the squad.</param>
    public static EnglishSquad English(SoldierKind kind = SoldierKind.swordsman, HeroDefinition? hero = null)
    {
        MeshRenderer pathEnd = new() { Material = GroundMarks.end }, path = new() { Material = GroundMarks.route };
        var squad = new EnglishSquad { template = Template(kind, hero) };
        _ = new SceneObject("Squad")
        {
            squad, new EnglishSquadDifficulty(), new SquadUpgradeManager(), new EnglishPatherSquad(), new NavSpotFormationSquad(),
            new EnglishPatherVisualizer { pathEnd = pathEnd, path = path }, new NavSpotController(),
            new SceneObject("End") { pathEnd }, new SceneObject("Path") { path },
        };
        return squad;
    }

    static SquadTemplate Template(SoldierKind kind, HeroDefinition? hero)
    {
        var name = kind switch { SoldierKind.archer => "Archer", SoldierKind.spearman => "Spear", _ => "Sword" };
        var isGiant = hero?.allUpgrades.Exists(static upgrade => upgrade.definition is HeroTraitGiant) == true;
        var look = hero?.properties.OwnFigure() ?? (isGiant ? "hero-giant" : null);
        var leader = Soldiers.Recruit(kind, isHero: true, look, isGiant ? BlowTimes.heavy : BlowTimes.light);
        return new() { Name = name, heroAgent = leader, moveSound = $"Sfx/English/{name}/Move", swapSound = $"Sfx/English/{name}/Swap" };
    }

    /// <summary>Brings a new squad into play, one soldier a step.</summary>
    /// <returns>The squad, after each step.</returns>
    public static IEnumerable<EnglishSquad> Enter(EnglishSquad template, HeroDefinition hero, NavSpot spot, Faction side)
    {
        var squad = (EnglishSquad)template.CreateSquad(spot.navPos, side);
        squad.hero = hero;
        foreach (var _ in SquadSpawner.Enlist(squad, spot)) yield return squad;
    }

    public static Squad Raiders()
    {
        var squad = new Squad();
        _ = new SceneObject("Raiders") { squad, new VikingPatherSquad(), new VikingSquadDifficulty() };
        return squad;
    }

    /// <summary>A hero whom no table knows, with such soldiers and traits.</summary>
    public static HeroDefinition Hero(int id, Colour cloth, SoldierKind kind = SoldierKind.swordsman,
        params ReadOnlySpan<SerializableHeroUpgrade> traits)
    {
        var hero = new HeroDefinition(id) { color = cloth, battleVitality = 100 };
        hero.extraUpgrades.AddRange(traits);
        hero.RebuildUpgradeList();
        var figure = HeroGeneratorUI.Instance.CreateFigure();
        figure.defaultMinionPrefab = Soldiers.Recruit(kind);
        figure.Show(hero, id);
        return hero;
    }
}
