using ArcConsistency;
using Varnhold.Skerrywar.Chapter.CampaignAc3;
using Varnhold.Skerrywar.RaidPlanning;
using static Varnhold.Skerrywar.LevelObjectReference;

namespace Varnhold.Skerrywar;

/// <summary>The rules by which generated levels get their raiders and ships, their season and what grows there.</summary>
static class VoyageRules
{
    const string always = "value == 1";

    /// <summary>
    /// How far on the way each kind of raiders comes first. The first heroes have spears and bows, so those whom they can't beat come late.
    /// </summary>
    static readonly (VikingType kind, float from)[] raiders =
    [
        (VikingType.Sword, 0), (VikingType.SwordShield, 0.04f), (VikingType.Tank, 0.2f), (VikingType.Archer, 0.35f),
        (VikingType.AxeThrower, 0.45f), (VikingType.Twohanded, 0.55f), (VikingType.Beserker, 0.65f), (VikingType.TankArcher, 0.75f),
    ];

    /// <summary>Factor on the way up to each new kind of raiders.</summary>
    static float Patience(CampaignDifficulty difficulty) => difficulty switch
    {
        CampaignDifficulty.Easy => 2,
        CampaignDifficulty.Normal => 1.5f,
        _ => 1,
    };

    /// <summary>What grows between crags in place of tall grass. It is in flower from July to September.</summary>
    static readonly Gradient heather = new((0, Colour.Hex("8d8071")), (0.25f, Colour.Hex("7c8f5c")), (0.48f, Colour.Hex("7f8460")),
        (0.6f, Colour.Hex("a5719c")), (0.7f, Colour.Hex("9a6a86")), (0.82f, Colour.Hex("94705e")), (1, Colour.Hex("8d8071")));

    public static SceneObject Build(CampaignDifficulty difficulty)
    {
        var boats = Ships("Boats", "progress < 0.3", 6);
        return new("Level contents") { new CampaignArcConsistency(), Rules(Raiders(Patience(difficulty), boats), boats) };
    }

    static SceneObject Rules(SceneObject raiders, SceneObject boats) =>
        new("Rules")
        {
            new LevelArcConsistency(),
            raiders,
            One("Ships",
                boats, Ships("Boats and longships", "progress < 0.7", 6, 12),
                Ships("Longships", "progress > 0.15", 12), Ships("Great ships", "progress > 0.4", 12, 22)),
            One("Seasons",
                Season("Spring morning", "month > 2.5 && month < 5.5"),
                Season("Spring shower", "month > 2.5 && month < 5.5"),
                Season("Summer noon", "month > 4.8 && month < 8"),
                Season("Summer evening", "month > 4.8 && month < 8"),
                Season("Night", "month > 4.8 && month < 9"),
                Season("Autumn dusk", "month > 7.5 && month < 11"),
                Season("Rain", "month > 8 && month < 11.5"),
                Season("Winter", "month > 10.5 || month < 2.8")),
            Plants("Meadow", LevelObjectKind.Grass, Forests.Meadow),
            Plants("Wilderness", LevelObjectKind.Forest, Forests.Wild),
            // Travellers have marked the ways on every other island, wherever it lies. Crags come in regions.
            One("Waymarks", ByChance("Cairns", Tiles("Cairns")), ByChance("No cairns")),
            Crags(),
        };

    static SceneObject Crags()
    {
        var crags = Choice("Crags", "value == (height > 2 && noise > 0.45)", Tiles("Crags"));
        var style = new SceneObject("Heather") { new IslandStyle2 { colorId = "_TuftColor", texId = "_TuftYear", gradient = heather } };
        crags.Add(new LevelObjectAssigner { key = LevelObjectKind.Misc, objectReference = style });
        return crags;
    }

    /// <summary>As many kinds as the level asks for, but no more than two where only small boats come.</summary>
    static SceneObject Raiders(float patience, SceneObject boats)
    {
        var count = new DomainSum();
        var kinds = new SceneObject("Raiders")
        {
            new LevelRuleSum { min = "1", max = "enemyTypes" }, new ArcRuleSum(), count,
            new ArcRule2 { b = boats.Get<Domain>()!, condition = new() { expression = "b == 0 || a <= 2" } },
        };
        var places = raiders.ToDictionary(static raider => raider.kind, raider => ChoiceWhere($"{raider.kind} raiders",
            raider.from * patience < 1 ? FormattableString.Invariant($"progress >= {raider.from * patience}") : null,
            new LevelObjectAssigner
            {
                key = LevelObjectKind.Enemy, objectReference = Varnhold.Skerrywar.Raiders.references[raider.kind][0],
            }));
        foreach (var place in places.Values) kinds.Add(place);
        foreach (var (kind, _) in raiders.Where(raider => raider.from * patience >= 1))    // they don't come on easy voyages
            places[kind].Add(new ArcRule1 { condition = new() { expression = "a == 0" } });
        // Each of these breaks a line by himself. All three at once leave nobody a chance, and neither do great bows beside archers
        kinds.Add(new ArcRule3
        {
            a = places[VikingType.Tank].Get<Domain>()!, b = places[VikingType.Twohanded].Get<Domain>()!,
            c = places[VikingType.Beserker].Get<Domain>()!, condition = new() { expression = "a + b + c <= 2" },
        });
        places[VikingType.TankArcher].Add(new ArcRuleRelation
        {
            mode = ArcRuleRelation.RelationMode.CantHaveAny, addDomainsFrom = ArcRuleEnumerable.DomainSource.Nowhere,
            domains = [places[VikingType.Archer].Get<Domain>()!],
        });
        return kinds;
    }

    static SceneObject One(string name, params ReadOnlySpan<SceneObject> choices)
    {
        var place = new SceneObject(name)
        {
            new ArcRuleN { whileCondition = new() { expression = "total <= 1" }, finalCondition = new() { expression = "total == 1" } },
        };
        foreach (var choice in choices) place.Add(choice);
        return place;
    }

    static SceneObject Ships(string name, string condition, params int[] men) => ChoiceWhere(name, condition,
        new LevelObjectAssigner
        {
            key = LevelObjectKind.ShipList,
            objectReference = new SceneObject(name) { new RaidShipList { ships = [.. Longships.For(men)] } },
        });

    static SceneObject Season(string name, string condition)
    {
        var setting = SceneSettings.Named(name);
        var season = ChoiceWhere(name, condition,
            new LevelObjectAssigner { key = LevelObjectKind.Misc, objectReference = setting });
        if (SceneSettings.MusicOf(setting) is { } music)
            season.Add(new LevelStringAssigner { key = LevelObjectKind.IntroMusic, toAssign = music });
        return season;
    }

    static SceneObject Plants(string name, LevelObjectKind kind, List<ForestDef> forests) =>
        Choice(name, always, new LevelObjectsAssigner { key = kind, objectReferences = [.. forests] });

    static LevelStringAssigner Tiles(string set) => new() { key = LevelObjectKind.Tiles, toAssign = set };

    /// <summary>A yes or no for which neighbours needn't agree.</summary>
    static SceneObject ByChance(string name, params ReadOnlySpan<Component> more)
    {
        var choice = new SceneObject(name) { new DomainBool(), new GuessableBool() };
        foreach (var part in more) choice.Add(part);
        return choice;
    }

    /// <summary>A yes or no for each level. Levels that lie together tend to choose the same.</summary>
    /// <param name="condition">Decides about the <c>value</c>.</param>
    static SceneObject Choice(string name, string condition, LevelAssigner assigner)
    {
        var choice = ChoiceWhere(name, null, assigner);
        choice.Add(new LevelRule1 { condition = condition });
        return choice;
    }

    /// <summary>The same for what only some levels can have.</summary>
    /// <param name="condition">Which levels those are. None if it depends on other things.</param>
    static SceneObject ChoiceWhere(string name, string? condition, LevelAssigner assigner)
    {
        var choice = new SceneObject(name) { new DomainBool(), new LevelGuessable { probability = "noise" }, assigner };
        if (condition is not null) choice.Add(new LevelRule { condition = condition });
        return choice;
    }
}
