using System.Numerics;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// Leads the squads as a player does who knows the game, without finesse. Most squads go to where most raiders are or will land, swords
/// rather to those who shoot, and spears to the great ones. Squads that have lost a third of their soldiers fill up in a house while no
/// raiders are near. What heroes have learnt or carry they use as soon as it is worth while.
/// </summary>
sealed class Commander(Island island)
{
    public static Talent talent;

    const double secondsToPass = 3;

    /// <summary>From here to raiders a house is far enough for people who have to get well.</summary>
    const float farFromTheFight = 2.5f;

    /// <summary>How much nearer to the right distance a place seems to a good player's archers for each unit of height.</summary>
    const float loveOfHeights = 0.8f;

    /// <summary>Raiders within this distance of each other are one band. A squad this near to raiders has no time to rest.</summary>
    const float together = 2;

    /// <summary>
    /// How far from a landing squads wait: swordsmen at the shore, archers behind them. From great bows aboard all hide, and those without
    /// shields from others, too.
    /// </summary>
    const float atTheShore = 0.9f, bowshot = 2.2f, hidden = 4.5f;

    /// <summary>Worth of the people aboard who shoot, up to which nobody minds them.</summary>
    const float fewArrows = 4;

    /// <summary>Raiders with swords whom a squad can take on.</summary>
    const float worthOfASquad = 9;

    /// <summary>The way that a squad of a better class may be longer.</summary>
    const float detour = 2.5f;

    /// <summary>A band of raiders, ashore or still aboard.</summary>
    sealed class Band(Vector3 point)
    {
        public readonly Vector3 point = point;

        /// <summary>What they cost in the plan of the raid, what people of some kinds cost, and how much of it squads see to.</summary>
        public float worth, shooters, greatBows, giants, met;
        public bool isAshore;

        public float Danger => worth - met;
    }

    static bool isLate => talent is Talent.Casual or Talent.Mediocre;

    static double secondsToThink => talent switch { Talent.Good => 0.5, Talent.Sensible => 0.7, _ => 2 };

    /// <summary>How often somebody who is late thinks of a skill, and of a house for a squad that has lost half of its soldiers.</summary>
    static (double skill, double house) thoughts => talent == Talent.Casual ? (0.2, 0.3) : (0.07, 0.1);

    readonly Random dice = new(7);
    double nextThought;

    /// <summary>What somebody who is late takes for the present.</summary>
    List<Band> past = [];

    public void Lead()
    {
        if (Engine.Time.Now < nextThought) return;
        nextThought = Engine.Time.Now + secondsToThink;
        var ashore = island.enemyFaction.agents.Where(static raider => raider.navPos.hasIsland).ToList();
        var bands = Bands(ashore);
        if (isLate)
        {
            (bands, past) = (past, bands);
            foreach (var band in bands) band.met = 0;
        }
        var free = island.playerFaction.squads.OfType<EnglishSquad>()
            .Where(static squad => squad.CanTakeOrders && !squad.upgradeManager.IsMoveBlocked
                && squad.HeroAgent is { navPos.hasIsland: true }).ToList();
        free.RemoveAll(squad => Rest(squad, bands) || (!isLate || dice.NextDouble() < thoughts.skill) && Feats.Try(squad, ashore));
        if (talent == Talent.Mediocre)
        {
            foreach (var squad in free)
                if (bands.MinBy(band => Distance(squad, band.point)) is { } nearest) Send(squad, nearest);
            return;
        }
        while (free.Count > 0 && bands.Count > 0)
        {
            var band = bands.MaxBy(static band => band.Danger)!;
            var squad = free.MinBy(squad => Distance(squad, band.point) + Unfitness(squad, band))!;
            Send(squad, band);
            band.met += worthOfASquad * squad.agents.Count / squad.SquadSize;
            free.Remove(squad);
        }
    }

    List<Band> Bands(List<Agent> ashore)
    {
        var bands = new List<Band>();
        foreach (var raider in ashore)
        {
            var viking = raider.Get<VikingAgent>()!;
            Add(raider.worldPosition, viking.kind, viking.raidCost * Weight(viking.kind)).isAshore = true;
        }
        foreach (var landing in island.raid.waves.Where(static wave => wave.hasStarted).SelectMany(static wave => wave.landings))
            if (landing.ship is { HasPassengers: true } ship && ship.GetLanding() is { } shore)
                foreach (var load in landing.loads)
                    if (load.enemyKind is { kind: var kind })
                        Add(shore.spot.worldPosition, kind, load.bountyCost * load.count * Weight(kind));
        return bands;

        // One squad alone can't beat a brute.
        static float Weight(VikingType kind) => kind == VikingType.Tank ? 2 : 1;

        Band Add(Vector3 point, VikingType kind, float worth)
        {
            var band = bands.Find(band => Vector3.Distance(band.point, point) < together);
            if (band is null) bands.Add(band = new(point));
            band.worth += worth;
            if (kind is VikingType.Archer or VikingType.TankArcher or VikingType.AxeThrower) band.shooters += worth;
            if (kind is VikingType.TankArcher) band.greatBows += worth;
            if (kind is VikingType.Tank or VikingType.Twohanded or VikingType.Beserker) band.giants += worth;
            return band;
        }
    }

    static float Distance(EnglishSquad squad, Vector3 point) => Vector3.Distance(squad.HeroAgent!.worldPosition, point);

    static float Unfitness(EnglishSquad squad, Band band) =>
        detour * (squad.template.Name == "Sword" ? band.giants : band.shooters) / band.worth;

    bool Rest(EnglishSquad squad, List<Band> bands)
    {
        if (squad.upgradeManager.FindUpgrade<ReplenishAbility>() is not { } refill) return false;
        if (refill.IsActive) return true;
        if (isLate && (squad.agents.Count > squad.SquadSize / 2 || dice.NextDouble() > thoughts.house)) return false;
        if (talent == Talent.Good && refill.IsIdle && squad.agents.Count <= Math.Min(4, squad.SquadSize / 2) && Flee(squad, refill, bands))
            return true;
        if (squad.agents.Count > squad.SquadSize * 2 / 3 || !refill.IsIdle
            || bands.Exists(band => Distance(squad, band.point) < 2 * together)) return false;
        var house = island.village.houses.Select(static house => house.Get<SquadReplenishLocation>()!)
            .Where(static house => house.IsAvailable)
            .MinBy(house => house.GetDistanceFrom(squad.HeroAgent!.navPos));
        if (house is null) return false;
        refill.UseOnHouse(house);
        return true;
    }

    /// <summary>Lets a squad that is nearly beaten get well in a house away from the fight.</summary>
    bool Flee(EnglishSquad squad, ReplenishAbility refill, List<Band> bands)
    {
        var house = island.village.houses.Select(static house => house.Get<SquadReplenishLocation>()!)
            .Where(house => house.IsAvailable
                && !bands.Exists(band => Vector3.Distance(band.point, house.Transform.Position) < farFromTheFight))
            .MinBy(house => house.GetDistanceFrom(squad.HeroAgent!.navPos));
        if (house is not null) refill.UseOnHouse(house);
        return house is not null;
    }

    void Send(EnglishSquad squad, Band band)
    {
        var own = squad.navSpotController.NavSpot;
        var distance = squad.template.Name switch
        {
            _ when talent == Talent.Mediocre => atTheShore,
            _ when talent == Talent.Casual => squad.template.Name == "Archer" ? bowshot : atTheShore,
            _ when band.greatBows > 0 && !band.isAshore => hidden,
            "Spear" when band.shooters >= fewArrows && !band.isAshore => hidden,
            "Archer" => bowshot,
            _ when band.shooters > band.worth / 2 && band.isAshore => 0,    // those who shoot are run down, others come by themselves
            _ => atTheShore,
        };
        var laziness = distance > 0 ? 0.3f : 0;
        var height = talent == Talent.Good && squad.template.Name == "Archer" ? loveOfHeights : 0;
        var spots = island.navSpotter.spots.Where(spot => spot == own || !spot.HasController()).OrderBy(spot =>
            Math.Abs(Vector3.Distance(spot.Transform.Position, band.point) - distance) - (spot == own ? laziness : 0)
            - height * (spot.Transform.Position.Y - band.point.Y));
        // Who stands beside somebody with a bow does not always reach him, so he is sent to and fro.
        var spot = distance == 0 ? spots.ElementAtOrDefault((int)(Engine.Time.Now / secondsToPass) % 2) : spots.FirstOrDefault();
        if (spot is not null) squad.navSpotController.MoveTo(spot, drawRoute: false);
    }
}
