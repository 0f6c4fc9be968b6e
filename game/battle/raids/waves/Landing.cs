namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>One ship of a raid: its raiders, when it comes, and where it lands.</summary>
public sealed class Landing : Component
{
    /// <summary>Height of a <see cref="TimeBox"/> for each second.</summary>
    const float timeScale = 0.1f;

    // Share of its width and of its length that a ship needs for itself on the water
    const float widthShare = 0.9f, lengthShare = 0.8f;

    /// <summary>Water beside a ship that others leave to its oars.</summary>
    const float oarRoom = 0.14f;

    public Longship? shipTemplate;
    public ShipGroup? shipGroup;

    /// <summary>The raiders on the ship, in the order in which they go aboard.</summary>
    public List<ShipLoad> loads = [];

    /// <summary>When the ship comes within its group, 0 to 1.</summary>
    public float launchOffset;

    public Island? island;

    TimeBox routeBox, berthBox;

    /// <summary>The water that the ship needs on its way, and that at its berth.</summary>
    public ReadOnlySpan<TimeBox> timeBoxes => new[] { routeBox, berthBox };

    /// <summary>The ship itself, which exists during a battle.</summary>
    public Longship? ship { get; private set; }

    /// <summary>Where the ship lands, on the island's ground.</summary>
    [NotCloned] public NavPos spot;

    /// <summary>The direction from the landing place out to sea: level, with length 1.</summary>
    public Vector3 seaward { get; private set; }

    /// <summary>Whether the ship has found a place at the shore.</summary>
    public bool placed { get; private set; }

    public ApproachRoute approach { get; private set; }

    public Vector3 position => Transform.Position;

    /// <summary>When the ship starts, in seconds on the raid's clock.</summary>
    public float startTime => shipGroup!.startTime + launchOffset * shipGroup.wave!.shipSpread;

    public float hullHalfWidth => widthShare * shipTemplate!.Radius;

    public float hullLength => lengthShare * shipTemplate!.Length;

    public float coinsPerBountyUnit => shipGroup!.coinsPerBountyUnit;

    public int bountyWeight => loads.Sum(static load => load.bountyWeight);

    public float deckSpaceNeeded => loads.Sum(static load => load.deckSpace);

    public float deckSpaceLeft => shipTemplate!.DeckCapacity - deckSpaceNeeded;

    public void Init(Island island)
    {
        this.island = island;
        launchOffset = Chance.Main.Float();
        Object.Layer = GameLayers.landings.number;
    }

    public void AddLoad(ShipLoad load)
    {
        load.landing.Alive()?.loads.Remove(load);
        loads.Add(load);
        load.landing = this;
        load.Object.SetParent(Object);
    }

    /// <summary>Adds another ship like this one to the same group.</summary>
    public Landing Duplicate()
    {
        var copy = this.Clone(Object.Parent);
        shipGroup!.AddLanding(copy);
        return copy;
    }

    /// <summary>Takes the ship out of its raid, and with the last one its group.</summary>
    public void Cancel()
    {
        var group = shipGroup!;
        group.landings.Remove(this);
        Object.Destroy();
        if (group.landings.Count > 0) return;
        group.wave!.shipGroups.Remove(group);
        group.Object.Destroy();
    }

    public ShipLoad RandomLoad() => loads[Chance.Main.Int(loads.Count)];

    // Before the battle

    /// <summary>Takes a place at the shore if the ship can get there without crossing the way of another.</summary>
    /// <param name="direction">The direction out to sea.</param>
    /// <param name="speedFactor">Factor on the speed of ships on their way in.</param>
    /// <param name="others">The landings that have their places. This one is added to them.</param>
    public bool TryPlace(NavPos spot, Vector3 direction, float speedFactor, List<Landing> others)
    {
        if (island.Alive() is null)
        {
            Log.Error("No island");
            return false;
        }
        var outwards = direction.Flatten().Normalised();
        var shore = spot.worldPosition.Flatten();
        if (outwards.Equals(Vector3.Zero)) return false;
        var route = new ApproachRoute(shore, -outwards, speedFactor * shipTemplate!.speed, shipTemplate.speed, island!.fog);

        var start = startTime - shipGroup!.wave!.haste;
        var (leaves, arrives) = (start * timeScale, (start + route.inboundTime) * timeScale);
        var halfWidth = hullHalfWidth + oarRoom;
        routeBox = new(route.start with { Y = leaves }, shore with { Y = arrives }, halfWidth, hullLength);
        foreach (var other in others)
            if (routeBox.Overlaps(other.routeBox) || routeBox.Overlaps(other.berthBox)) return false;
        var gone = arrives + (Homecoming.longestStay + route.outboundTime) * timeScale;
        berthBox = new(outwards, shore, route.length, halfWidth, arrives, gone);
        foreach (var other in others)
            if (berthBox.Overlaps(other.routeBox) || berthBox.Overlaps(other.berthBox)) return false;
        var (farOut, wayIn) = (shore + outwards * route.length, route.length - 2 * hullHalfWidth);
        if (Physics.SphereCast(farOut, hullHalfWidth, -outwards, out _, wayIn, GameLayers.shipBlockersMask)) return false;

        (approach, this.spot, seaward, placed) = (route, spot, outwards, true);
        Transform.SetPose(shore, Maths.LookRotation(outwards));
        others.Add(this);
        return true;
    }

    /// <summary>Lets the ship start where the fog ends, and its wave as much earlier.</summary>
    public void FitApproachToFog()
    {
        var route = approach;
        route.FitToFog();
        approach = route;
        shipGroup!.wave!.leadTime = route.fogLeadTime;
    }

    // The battle

    /// <summary>Makes the ship with its passengers. All of it sleeps until <see cref="Launch"/>.</summary>
    public void SpawnShip()
    {
        Object.Active = true;    // on for a moment, so that all that is new wakes now, and not in the middle of the fight
        ship = shipTemplate!.Clone(Object);
        ship.Transform.SetPose(position, Maths.LookRotation(-seaward));
        ship.Initialise(this);
        ExtraRenderers.SetUpAll(ship.Transform);
        ship.Get<SquadEvacuationLocation>()?.Setup();
        var squad = shipGroup!.RaiderSquad(island!);
        var (half, total, boarded) = (ship.deckBounds.HalfSize, loads.Sum(static load => load.count), 0);
        foreach (var load in loads)
            for (var i = 0; i < load.count; i++, boarded++)
            {
                // Places go from the stern to the bow, with some room behind the first
                var along = Maths.Lerp(-half.Z, half.Z, (boarded + 1.5f) / total);
                var place = ship.deckCentre + new Vector3(Chance.Main.Float(-half.X, half.X), 0, along);
                var raider = squad.CreateAgent(load.enemyKind!.viking.Get<Agent>()!, place);
                raider.Get<Pirate>()!.Board(ship);
                var viking = raider.Get<VikingAgent>()!;
                raider.spawned.onEnter += () => viking.goldValue = load.TakeCoinShare();
            }
        if (ship.GetBelow<CorpseManager>(inactive: true) is { } corpses)
        {
            corpses.corpsesPerObject = Math.Max(1, ship.PassengerCount);
            corpses.Prepare();
        }
        Object.Active = false;
    }

    /// <summary>Lets the ship set sail.</summary>
    public Longship Launch()
    {
        Object.Active = true;
        return ship!;
    }

    public void Reset()
    {
        ship.Alive()?.Object.Destroy();
        ship = null;
        foreach (var load in loads) load.Reset();
    }
}
