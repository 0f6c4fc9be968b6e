namespace Varnhold.Skerrywar;

/// <summary>
/// Brings the player's squads onto the island at the beginning of a battle, one after the other, to the places that suit them best.
/// </summary>
/// <remarks>Its steps return true where the frame has to end.</remarks>
public sealed class SquadSpawner : Component, IslandGameplayManager.IAwake,
    IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const float budgetMs = 3;

    /// <summary>Best distance of a squad from a house.</summary>
    const float fromHouse = 1.5f;

    /// <summary>How fast a soldier leaps to his place, in units a second for each unit of distance.</summary>
    const float burst = 4;

    static readonly DebugChannelGroup debugChannel = new("SquadSpawner");
    static readonly AudioEventReference spawnSound = "UI/InGame/SquadSpawn";

    /// <summary>Makes the squad from which a hero's squad is copied. This takes too long for a frame, so a worker does it.</summary>
    public Func<HeroDefinition, EnglishSquad> muster = null!;

    /// <summary>Seconds before the first squad comes, and least seconds between the starts of two squads.</summary>
    public float initialDelay = 0.5f, secondaryDelay = 5;

    public AudioEventReference readyMusic = "Mus/Ready";

    /// <summary>Heard when the class of the best hero has reached that rank.</summary>
    public AudioEventReference veteranMusic = "Mus/VeteranMusic", eliteMusic = "Mus/EliteMusic";

    /// <summary>Heard when a squad is complete.</summary>
    public event Action<EnglishSquad>? onSquadSpawned;

    readonly WeakRef<Island> island = new();

    /// <summary>The spots for squads, the best ones first.</summary>
    readonly List<NavSpot> spawnSpots = new(64);

    IslandGameplayManager manager = null!;
    Routine? spawning;

    /// <summary>Where the squads come ashore: as many as there can be, until the player has chosen who goes.</summary>
    public NavSpot[] places => chosenPlaces ??= ChoosePlaces(Protocol.Conditions.mostHeroes);

    NavSpot[]? chosenPlaces;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    public void OnSetup(Island island) => this.island.Target = island;

    public void OnWipe(Island island)
    {
        spawning?.Stop();
        this.island.Target = null;
        spawnSpots.Clear();
        chosenPlaces = null;
    }

    public void SpawnSquads(IEnumerable<HeroDefinition> heroes)
    {
        spawning?.Stop();
        spawning = StartRoutine(SequenceSlicer.Slice(budgetMs, Spawn([.. heroes])));
    }

    /// <summary>Lets one more hero join a battle under way.</summary>
    public void Join(HeroDefinition hero) => StartRoutine(SequenceSlicer.Slice(budgetMs, SpawnOne(hero)));

    IEnumerator<bool> SpawnOne(HeroDefinition hero)
    {
        var mustering = Workers.Run(() => muster(hero));
        while (!mustering.IsCompleted) yield return true;
        var free = spawnSpots.Find(static spot => !spot.HasController()) ?? spawnSpots[0];
        foreach (var step in SpawnSquad(mustering.Result, hero, free)) yield return step;
    }

    IEnumerator<bool> Spawn(HeroDefinition[] heroes)
    {
        manager.EnterDeployState();
        var mustering = Workers.Run(() => Array.ConvertAll(heroes, hero => muster(hero)));
        var best = heroes.Max(static hero => (int?)hero.GetClassLevel()) ?? 0;
        if (best >= 2)
        {
            manager.GetBelow<IslandAmbiance>(inactive: true)?.StopIslandMusic();    // two tunes at once are none
            AudioEventWrapper.PostEvent((best == 2 ? veteranMusic : eliteMusic).id);
        }
        chosenPlaces = ChoosePlaces(heroes.Length);
        yield return false;
        for (var start = Time.Now + initialDelay; Time.Now < start || !mustering.IsCompleted;) yield return true;
        for (var i = 0; i < heroes.Length; i++)
        {
            var next = Time.Now + secondaryDelay;
            foreach (var step in SpawnSquad(mustering.Result[i], heroes[i], places[i])) yield return step;
            while (Time.Now < next) yield return true;
        }
        manager.EnterAfterDeployState();
        AudioEventWrapper.PostEvent(readyMusic.id);
    }

    /// <summary>
    /// Rates the spots. High ground is good, with room to all sides, in the middle of the island, looking outwards, not far from houses.
    /// </summary>
    void ScoreSpots(Island island)
    {
        spawnSpots.AddRange(island.navSpotter.spots.OrderByDescending(Score));

        float Score(NavSpot spot)
        {
            var (place, outwards) = (spot.navPos.worldPosition, spot.navPos.worldPosition.Flatten());
            var score = place.Y + spot.navPos.edgeDistance - outwards.Length() + Vector3.Dot(spot.facing, outwards.Normalised());
            foreach (var house in island.village.houses) score -= 0.3f * Math.Abs(house.distanceField.GetDistance(spot.vertex) - fromHouse);
            return score;
        }
    }

    /// <summary>The spots for a number of squads. Three squads make a line, four a square, where the ground allows it.</summary>
    NavSpot[] ChoosePlaces(int squads)
    {
        if (spawnSpots.Count == 0) ScoreSpots(island.Target!);
        var group = squads switch
        {
            3 => GroupAround(0, 4) ?? GroupAround(2, 6),
            4 => GroupAround(4, 6, 5),
            _ => null,
        };
        if (group is not null && squads == 3) (group[0], group[1]) = (group[1], group[0]);    // the best spot is the one in the middle
        return group ?? [.. Enumerable.Range(0, squads).Select(i => spawnSpots[i % spawnSpots.Count])];
    }

    /// <summary>The best spot with neighbours on all of these sides, followed by those neighbours.</summary>
    NavSpot[]? GroupAround(params int[] sides)
    {
        foreach (var spot in spawnSpots)
            if (Array.TrueForAll(sides, side => spot.GetNeighbour(side) is not null))
                return [spot, .. sides.Select(side => spot.GetNeighbour(side)!)];
        return null;
    }

    IEnumerable<bool> SpawnSquad(EnglishSquad template, HeroDefinition hero, NavSpot spot)
    {
        var squad = (EnglishSquad)template.CreateSquad(spot.navPos, island.Target!.playerFaction);
        squad.hero = hero;
        yield return true;
        foreach (var step in Enlist(squad, spot)) yield return step;
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 8, DebugVerbosity.Quiet,
            $"{hero.GetLocalizedName()} is there. People {squad.agents.Count}, upgrades {hero.allUpgrades.Count}");
        onSquadSpawned?.Invoke(squad);
    }

    /// <summary>Brings a new squad into play: its hero, then the upgrades, then the soldiers.</summary>
    public static IEnumerable<bool> Enlist(EnglishSquad squad, NavSpot spot)
    {
        var hero = squad.hero!;
        foreach (var part in squad.AllBelow<ISquadHeroSetup>(inactive: true)) part.SquadHeroSetup(squad);
        squad.SpawnHero(spot.navPos);
        yield return true;
        foreach (var upgrade in PrefabManager.Instance.universalUpgrades)
        {
            squad.upgradeManager.AddUpgrade(upgrade, level: 0);
            yield return false;
        }
        foreach (var upgrade in hero.allUpgrades)
        {
            upgrade.definition.ApplyToSquad(squad, upgrade.level);
            yield return true;
        }
        for (var steps = squad.SpawnSoldiers(spot); steps.MoveNext();) yield return false;
        AudioEventWrapper.PostEvent(spawnSound.id);
        yield return true;
        foreach (var soldier in squad.agents.ToArray())
        {
            soldier.SpawnAgent();
            soldier.knockback = (soldier.worldPosition - spot.Transform.Position) * burst;
            DustParticles.Emit(soldier.worldPosition, Vector3.UnitY);
            yield return true;
        }
        squad.RaiseSquadSpawnComplete();
        yield return false;
    }
}
