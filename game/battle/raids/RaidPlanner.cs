using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>Plans a raid: lets it grow by chance until it is worth what the level asks for, and finds a place for each ship.</summary>
sealed partial class RaidPlanner
{
    /// <summary>A raid that has not grown as large as it should after so many changes stays as it is.</summary>
    const int mostChanges = 10000;

    /// <summary>
    /// Usual seconds between two waves, their greatest variation, and the factor for easy levels. They hold if the level says nothing else.
    /// </summary>
    const float usualSpacing = 20, usualSpacingRange = 1.1f, easySpacing = 1.2f;

    /// <summary>Share of a wave's worth that its first load may have.</summary>
    const float firstLoadShare = 1.2f;

    /// <summary>
    /// A wave that is worth this comes to two places, one of twice as much to three, and with another kind of raiders to each. So large
    /// waves divide the player's squads.
    /// </summary>
    const int worthDividing = 11;
    const int mostPlaces = 3;

    /// <summary>
    /// The last wave is worth so many times what each of the others is, and comes to one place more. So a battle ends with its largest
    /// fight.
    /// </summary>
    const float finale = 1.5f;

    /// <summary>Distance between the places at the shore that are tried.</summary>
    const float shoreSpacing = 0.1f;

    /// <summary>
    /// What a wave is worth on the first island until it is won: one squad of militia has to hold it, even if nobody gives it an order.
    /// </summary>
    const int firstWave = 2;

    readonly Raid raid;
    readonly Island island;
    readonly List<VikingReference> roster;
    readonly List<Longship> longships;
    readonly List<Landing> placed = [];
    List<LandingSpot> shore = [];

    public readonly List<Wave> waves = [];

    public RaidPlanner(Raid raid, Island island)
    {
        (this.raid, this.island) = (raid, island);
        roster = island.levelNode.enemyReferences.FindAll(static kind => kind.bountyCost > 0 && kind.viking.Get<Agent>()!.Area > 0);
        longships = island.levelNode.longships;
    }

    static Chance chance => Chance.Main;

    LevelState level => island.levelNode.levelState;

    bool isFirstBattle => level is { StoryID: 1, isWon: false };

    float bountyPerWave => Raid.bountyScale * (isFirstBattle ? firstWave : level.bountyPerWave);

    /// <summary>How many times what the others are worth the last wave is.</summary>
    float lastWave => isFirstBattle ? 1 : finale;

    /// <summary>Weight by which groups are sorted: those with few ships come first, then those that are worth little.</summary>
    public static float Weight(ShipGroup group) => 0.1f * group.bountyWeight + group.landings.Count;

    public IEnumerator<GenInfo> Plan()
    {
        raid.Object.Child("Landings")?.Destroy();    // removes the plan of the last visit
        var root = new SceneObject("Landings");
        raid.Object.Add(root);
        if (level.wavesCount == 0) yield break;
        if (roster.Count == 0 || longships.Count == 0)
        {
            Log.Warning($"Nobody raids {level.nameTerm}: it names {roster.Count} kinds of raiders and {longships.Count} ships");
            yield break;
        }
        if (Raid.handmade is { } plan) Follow(plan, root);
        else
            for (var steps = Grow(root); steps.MoveNext();) yield return steps.Current;
        for (var steps = Place(); steps.MoveNext();) yield return steps.Current;
        for (var steps = Prune(); steps.MoveNext();) yield return steps.Current;
        if (Raid.handmade is null) WaveLeveller.Fill(waves, level.wavesCount * bountyPerWave, lastWave);
        if (waves.Count > 0) waves[0].shipGroups[0].landings[0].FitApproachToFog();
        foreach (var wave in waves)
        {
            ChooseMusic(wave);
            yield return new("Assigning wave audio");
        }
    }

    /// <summary>Lets a raid become as large as the level wants it by random changes.</summary>
    IEnumerator<GenInfo> Grow(SceneObject root)
    {
        Begin(root);
        var target = level.wavesCount * bountyPerWave;
        Action[] changes =
            [DoubleLoad, ScaleLoad, ScaleLandings, ScaleWave, SwapKinds, CopyLanding, CopyGroup, CopyLandings, SwapLandings, SwapGroups];
        for (var i = 0; i < mostChanges && raid.TotalBountyWeight < target; i++)
        {
            changes[chance.Int(changes.Length)]();
            yield return new("Raid");
        }
        SetOrder();
        if (!isFirstBattle) CopyGroupOf(waves[^1]);
        new WaveLeveller(longships.Max(static ship => ship.DeckCapacity)).Level(waves, bountyPerWave, lastWave);
        SetTimes();
    }

    /// <summary>
    /// Begins with one ship for each place of a wave, and one kind of raiders on it. Whoever raids the level comes at least once.
    /// </summary>
    void Begin(SceneObject root)
    {
        var smallestShip = longships.Min(static ship => ship.DeckCapacity);
        var places = Math.Min(1 + (int)(bountyPerWave / worthDividing), mostPlaces);
        for (var i = 0; i < level.wavesCount; i++)
        {
            var wave = New<Wave>("Wave", root);
            wave.raid = raid;
            var first = i < roster.Count ? i : chance.Int(roster.Count);
            for (var place = 0; place < places; place++)
            {
                var group = New<ShipGroup>("Group", wave.Object);
                var landing = New<Landing>("Landing", group.Object);
                var load = New<ShipLoad>("Load", landing.Object);
                group.AddLanding(landing);
                wave.AddShipGroup(group);
                landing.Init(island);
                landing.AddLoad(load);
                load.enemyKind = roster[(first + place) % roster.Count];
                var wanted = (int)(firstLoadShare * bountyPerWave / places / load.bountyCost);
                load.count = Math.Max(1, Maths.Round(Math.Min(wanted, smallestShip / load.agentArea)));
            }
            waves.Add(wave);
        }
    }

    static T New<T>(string name, SceneObject parent) where T : Component, new()
    {
        var part = new T();
        parent.Add(new SceneObject(name) { part });
        return part;
    }

    // Growing

    Wave Smallest => waves.MinBy(static wave => wave.bountyWeight)!;

    ShipLoad RandomLoad() => raid.RandomWave().RandomShipGroup().RandomLanding().RandomLoad();

    /// <summary>Changes the number of raiders in a load, as far as the largest ship holds them.</summary>
    void Resize(ShipLoad load, int count)
    {
        var used = load.landing!.deckSpaceNeeded - load.deckSpace;
        var room = Maths.Round((longships.Max(static ship => ship.DeckCapacity) - used) / load.agentArea);
        load.count = Math.Max(1, Math.Min(count, room));
    }

    void Scale(ShipLoad load, float factor) => Resize(load, (int)(factor * load.count));

    void DoubleLoad() => Scale(Smallest.RandomShipGroup().RandomLanding().RandomLoad(), 2);

    void ScaleLoad() => Scale(Smallest.RandomShipGroup().RandomLanding().RandomLoad(), chance.Float(1, 2));

    void ScaleLandings()
    {
        var (group, factor) = (Smallest.RandomShipGroup(), chance.Float(1, 2));
        foreach (var landing in group.landings) Scale(landing.RandomLoad(), factor);
    }

    void ScaleWave()
    {
        var (wave, factor) = (Smallest, chance.Float(1, 2));
        foreach (var group in wave.shipGroups)
            foreach (var landing in group.landings) Scale(landing.RandomLoad(), factor);
    }

    /// <summary>Exchanges the raiders of two loads. Each load stays worth as much as it was.</summary>
    void SwapKinds()
    {
        ShipLoad first = RandomLoad(), second = RandomLoad();
        if (first.enemyKind == second.enemyKind) return;
        var (firstWorth, secondWorth) = (first.bountyWeight, second.bountyWeight);
        (first.enemyKind, second.enemyKind) = (second.enemyKind, first.enemyKind);
        Resize(first, firstWorth / first.bountyCost);
        Resize(second, secondWorth / second.bountyCost);
    }

    void CopyLanding() => Smallest.RandomShipGroup().RandomLanding().Duplicate().launchOffset = chance.Float();

    void CopyGroup() => CopyGroupOf(Smallest);

    static void CopyGroupOf(Wave wave) => wave.RandomShipGroup().Duplicate().launchOffset = chance.Float();

    /// <summary>Doubles all ships of a group, or all but the first.</summary>
    void CopyLandings()
    {
        var group = Smallest.RandomShipGroup();
        var last = chance.Float() >= 0.5f ? 1 : 0;
        for (var i = group.landings.Count - 1; i >= last; i--) group.landings[i].Duplicate();
    }

    void SwapLandings()
    {
        Landing first = raid.RandomWave().RandomShipGroup().RandomLanding(), second = raid.RandomWave().RandomShipGroup().RandomLanding();
        var (ofFirst, ofSecond) = (first.shipGroup!, second.shipGroup!);
        ofSecond.AddLanding(first);
        ofFirst.AddLanding(second);
    }

    void SwapGroups()
    {
        ShipGroup first = raid.RandomWave().RandomShipGroup(), second = raid.RandomWave().RandomShipGroup();
        var (ofFirst, ofSecond) = (first.wave!, second.wave!);
        ofSecond.AddShipGroup(first);
        ofFirst.AddShipGroup(second);
    }

    // When the ships come

    /// <summary>Sets the order of the waves. Small ones tend to come first.</summary>
    void SetOrder()
    {
        var inOrder = waves.OrderBy(static wave => chance.Float(1, 2) * wave.bountyWeight).ToArray();
        waves.Clear();
        waves.AddRange(inOrder);
    }

    /// <summary>Sets when the waves come, and the ships that bring them.</summary>
    void SetTimes()
    {
        var (shortest, longest) = ((float)level.minWaveSpacing, (float)level.maxWaveSpacing);
        if (shortest == 0 || longest == 0)
        {
            var factor = island.levelNode.campaign!.save.prefs.difficulty == CampaignDifficulty.Easy ? easySpacing : 1;
            (shortest, longest) = (usualSpacing * factor, usualSpacing * usualSpacingRange * factor);
        }
        var time = 0f;
        foreach (var wave in waves)
        {
            wave.Object.SiblingIndex = int.MaxValue;
            wave.startTime = time;
            time += chance.Float(shortest, longest) + wave.duration;
            foreach (var landing in wave.shipGroups.SelectMany(static group => group.landings))
                landing.shipTemplate = longships.Find(ship => ship.DeckCapacity >= landing.deckSpaceNeeded) ?? longships[^1];
        }
    }

    // Where the ships land

    IEnumerator<GenInfo> Place()
    {
        var groups = waves.SelectMany(static wave => wave.shipGroups).OrderBy(Weight).ToList();
        shore = island.beaches.LandingSpots(shoreSpacing);
        yield return new("before of ordered groups");
        for (var i = 0; i < groups.Count; i++)    // ships that find no room beside their group make a new one at the end of the list
        {
            yield return new("beginning of ordered groups loop");
            var group = groups[i];
            var (lead, chosen, direction) = (group.landings[0], default(LandingSpot?), Vector3.Zero);
            foreach (var spot in PlacesFor(group))
            {
                direction = spot.seaDirection + 0.3f * spot.position.worldPosition.Normalised();
                if (!TryPlace(lead, spot.position, direction)) continue;
                chosen = spot;
                break;
            }
            yield return new("after ordered positions");

            var others = group.landings.Skip(1).ToList();
            if (chosen is { } beside)
                foreach (var spot in PlacesBeside(beside, lead))
                {
                    if (others.Count == 0) break;
                    if (TryPlace(others[0], spot.position, spot.seaDirection + 0.6f * direction)) others.RemoveAt(0);
                    yield return new("Raid");
                }
            yield return new("after ordered positions 2");
            if (others.Count == 0) continue;
            var rest = New<ShipGroup>("Group", group.wave!.Object);
            group.wave.AddShipGroup(rest);
            foreach (var landing in others) rest.AddLanding(landing);
            groups.Add(rest);
        }
    }

    /// <summary>
    /// Places for a group: far from the other groups of its wave, and then rather far from houses. The first ship of all comes to the
    /// left or right, where neither the island nor a squad's banner hides it.
    /// </summary>
    IEnumerable<LandingSpot> PlacesFor(ShipGroup group)
    {
        var width = group.landings.Sum(static landing => landing.shipTemplate!.Radius);
        if (isFirstBattle && group == waves[0].shipGroups[0])
        {
            const float fromPlayer = 70;
            var yaw = level.sceneSetting!.mood.FirstYaw + (chance.Float() < 0.5f ? fromPlayer : -fromPlayer);
            var side = Vector3.Transform(-Vector3.UnitZ, Maths.Euler(0, yaw, 0));
            return shore.FindAll(spot => spot.endDistance > width)
                .OrderByDescending(spot => Vector3.Dot(spot.position.worldPosition.Normalised(), side)).ToArray();
        }
        var others = group.wave!.shipGroups.FindAll(static other => other.anyPlaced).ConvertAll(static other => other.centre);
        return shore.FindAll(spot => spot.endDistance > width)
            .OrderBy(spot => chance.Float() + 1 / others.Sum(other => Vector3.DistanceSquared(other, spot.position.worldPosition)))
            .ThenBy(static spot => chance.Float() + spot.houseCloseness).ToArray();
    }

    LandingSpot[] PlacesBeside(LandingSpot chosen, Landing lead) =>
        [.. shore.FindAll(spot => spot.beach == chosen.beach).OrderBy(spot =>
            Vector3.Distance(spot.position.worldPosition, lead.position) - 2 * Vector3.Dot(spot.seaDirection, chosen.seaDirection))];

    bool TryPlace(Landing landing, NavPos spot, Vector3 direction) =>
        landing.TryPlace(spot, direction, island.levelNode.difficultySettings.shipSpeedMultiplier, placed);

    /// <summary>Gives ships without a place a last chance anywhere, and removes those that still find none.</summary>
    IEnumerator<GenInfo> Prune()
    {
        for (var w = waves.Count - 1; w >= 0; w--)
        {
            var wave = waves[w];
            for (var g = wave.shipGroups.Count - 1; g >= 0; g--)
            {
                var group = wave.shipGroups[g];
                for (var l = group.landings.Count - 1; l >= 0; l--)
                {
                    var landing = group.landings[l];
                    if (landing.placed || TryPlaceAnywhere(landing)) continue;
                    if (ShipsPlaced(wave) == 0)
                        for (var steps = TakeBerth(landing); steps.MoveNext();) yield return steps.Current;
                    if (landing.placed) continue;
                    landing.Cancel();
                    yield return new("after destroyed");
                }
            }
            if (wave.shipGroups.Count > 0) continue;
            Log.Info($"Removing unused wave at {w}");
            if (w < waves.Count - 1)
            {
                var gap = waves[w + 1].startTime - wave.startTime;
                foreach (var later in waves.Skip(w + 1)) later.startTime -= gap;
            }
            waves.RemoveAt(w);
            wave.Object.Destroy();
        }
    }

    bool TryPlaceAnywhere(Landing landing) =>
        shore.Exists(spot => TryPlace(landing, spot.position, -spot.position.cliffVector));

    int ShipsPlaced(Wave wave) => placed.Count(landing => landing.shipGroup!.wave == wave);

    /// <summary>
    /// Lets a ship come in place of one whose wave has others: if nobody came in its own wave, there would be a long time without a fight.
    /// </summary>
    IEnumerator<GenInfo> TakeBerth(Landing landing)
    {
        foreach (var other in placed.FindAll(other => other.shipGroup!.wave != waves[^1] && ShipsPlaced(other.shipGroup.wave!) > 1))
        {
            placed.Remove(other);
            if (TryPlaceAnywhere(landing))
            {
                other.Cancel();
                yield break;
            }
            placed.Add(other);
            yield return new("Raid");
        }
    }

    /// <summary>Gives a wave the music of its strongest kind of raiders.</summary>
    static void ChooseMusic(Wave wave)
    {
        var loads = wave.shipGroups.SelectMany(static group => group.landings).SelectMany(static landing => landing.loads);
        if (loads.MaxBy(static load => load.bountyCost) is { enemyKind: { } strongest })
            (wave.waveSound, wave.waveEndSound) = (strongest.waveMusic, strongest.sting);
    }
}
