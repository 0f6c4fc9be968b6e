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
        _ = new SceneObject("Raiders") { squad, new VikingPatherSquad() };
        return squad;
    }

    public static HeroDefinition Hero(int id, Colour cloth, SoldierKind kind = SoldierKind.swordsman)
    {
        var hero = new HeroDefinition(id) { color = cloth };
        hero.monoHero = Figure(hero, kind);
        return hero;
    }

    /// <summary>After each of so many levels, a squad wears better armour.</summary>
    const int levelsPerArmour = 3;

    /// <summary>Builds a hero's figure and the soldiers whom he leads. Can be called on a worker thread.</summary>
    public static MonoHero Figure(HeroDefinition hero, SoldierKind kind)
    {
        var figure = HeroFigures.Template.Object.Clone().Get<MonoHero>()!;
        figure.defaultMinionPrefab = Soldiers.Recruit(kind, look: LookOf(kind, hero.classUpgrade?.level ?? 0));
        figure.Setup(hero, hero.id);
        foreach (var upgrade in hero.allUpgrades) upgrade.definition.ApplyToFigure(figure, upgrade.level);
        return figure;
    }

    static string? LookOf(SoldierKind kind, int level)
    {
        var armour = Math.Clamp((level - 1) / levelsPerArmour + 1, 1, 3);
        var look = $"defender-{kind}-{armour}";
        return Pictures.Has(look) ? look : null;
    }
}
