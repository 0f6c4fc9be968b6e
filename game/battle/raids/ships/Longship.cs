using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>Sails to an island with raiders on its deck, runs onto the beach, and can put out to sea again.</summary>
/// <remarks>
/// The ship's origin is where its bow meets the land, towards which it looks. Clips tell the ship when something has happened.
/// </remarks>
public sealed class Longship : Component, IFlowEntity
{
    /// <summary>Share of the deck's length on which raiders can stand, and how many units of them fit into a quarter of it.</summary>
    const float usedLength = 0.8f, crowding = 3.2f;

    /// <summary>Most frames over which the passengers are woken.</summary>
    const int mostWakingFrames = 10;

    /// <summary>Seconds before the landing at which the ship announces itself.</summary>
    const float arrivingSeconds = 2;

    /// <summary>
    /// Defenders feel threatened by the ship from the first distance on, and fully from the second. There those on the beach step aside.
    /// </summary>
    const float feltFrom = 4, near = 1;

    // The blow with which it runs ashore
    const float impactReach = 0.7f, emptyImpact = 0.35f, impactKnockback = 10, impactStun = 8, impactShake = 0.2f;

    /// <summary>What a missile still does to somebody who sits behind the shields along the rail.</summary>
    const float behindShields = 0.08f;

    static readonly DebugChannelGroup debugChannel = new("Longship", DebugVerbosity.Minimal, firstAutoChannel: 100);
    static readonly AudioEventReference shieldSound = "Sfx/Juice/ImpactArrowShieldStick";
    static readonly int launchTrigger = Animator.Id("Launch"), landTrigger = Animator.Id("Land"), lurchAnimation = Animator.Id("Lurch");

    // Set by the template

    /// <summary>The ground on which the passengers stand. Made from the shape of the deck.</summary>
    public NavigationMesh deckNavigationMesh = null!;

    /// <summary>Shape of the deck: flat, with the bow where z grows. It is never seen.</summary>
    public MeshRenderer deckMeshFilter = null!;

    public float impactStrength = 0.5f;

    /// <summary>Points of the deck from which raiders go ashore.</summary>
    public Vector3[] disembarkPoints = [new(1, 0, 1), new(-1, 0, 1)];

    /// <summary>Speed of the ship, in units a second.</summary>
    public float speed = 0.3f;

    public AudioEventReference landSound = "Sfx/Boat/LandBig", departSound = "Sfx/Boat/Depart";
    public AudioEventReference fallSound = "Sfx/Fall/Fall", ambienceSound = "Amb/Boat";

    /// <summary>Effect where the bow meets the beach.</summary>
    public ReusableEffect? impactEffect;

    /// <summary>Heard two seconds before the ship lands.</summary>
    public event Action? onArriving;

    public event Action? onDepartStarted;

    /// <summary>Heard while the ship leaves, with the share of its way that lies behind it.</summary>
    public event Action<float>? onDepartProgress;

    /// <summary>Heard when nothing more is seen of the ship.</summary>
    public event Action? onDeparted;

    readonly WeakRef<Landing> landing = new();
    readonly List<Agent> passengers = [];
    IEnumerator? passengerActivation;
    Animator animator = null!;
    CapsuleCollider? hull;

    /// <summary>Place of the ship on its way from the fog (0) to the beach (1).</summary>
    float progress;

    bool leaving;

    /// <summary>Whether the ship lies on the beach.</summary>
    public bool landed { get; private set; }

    public Box deckBounds { get; private set; }

    public NavPos deckCentre { get; private set; }

    public NavPos[] disembarkNavPositions { get; private set; } = [];

    /// <summary>Distance from the beach to the nearest defender; the largest number if there is none.</summary>
    public float nearestDefenderDistance { get; private set; } = float.MaxValue;
    public Vector3 nearestDefenderDirection { get; private set; }
    public Agent? nearestDefender { get; private set; }

    CapsuleCollider Hull => hull ??= Get<CapsuleCollider>()!;

    public float Radius => Hull.Radius;

    public float Length => Hull.Height;

    /// <summary>How many people the deck holds, in the unit of <see cref="Agent.Area"/>.</summary>
    public float DeckCapacity
    {
        get
        {
            var half = deckMeshFilter.Mesh!.Bounds.HalfSize;
            return half.X * (half.Z * usedLength) * crowding;
        }
    }

    public int PassengerCount => passengers.Count;

    public bool HasPassengers => passengers.Count > 0;

    public Squad? PassengerSquad => HasPassengers ? passengers[0].squad : null;

    public float Progress => progress;

    /// <summary>Seconds until the ship lands.</summary>
    public float TimeToLanding => (1 - progress) * GetLanding()!.approach.inboundTime;

    public Vector3 InlandDirection => -GetLanding()!.seaward;

    /// <summary>Whether all passengers are awake.</summary>
    public bool PassengersReady => passengerActivation is null;

    /// <summary>Length of the way to the beach that is still ahead.</summary>
    float DistanceLeft => (1 - progress) * GetLanding()!.approach.length;

    public Landing? GetLanding() => landing.Target;

    public void AddPassenger(Agent agent) => passengers.Add(agent);

    /// <summary>Takes a passenger off the ship. An empty ship on the beach has nothing left to do.</summary>
    public void RemovePassenger(Agent agent)
    {
        if (passengers.Remove(agent) && passengers.Count == 0 && landed) Enabled = false;
    }

    /// <summary>Gets the ship ready out at sea, so that raiders can board it.</summary>
    public void Initialise(Landing target)
    {
        landing.Target = target;
        Transform.Position = target.approach.start;
        BuildDeck();
        deckNavigationMesh.surfaceShade = 0;
        deckMeshFilter.Enabled = false;
        animator = Get<Animator>()!;
        deckBounds = deckNavigationMesh.bounds;
        var centre = deckCentre = new(deckNavigationMesh, deckBounds.Centre, isWorldPoint: false, heightWeight: 1);
        disembarkNavPositions = Array.ConvertAll(disembarkPoints, point => new NavPos(centre.triangle!, point));
        passengerActivation = WakePassengers();
    }

    void BuildDeck()
    {
        var mesh = deckMeshFilter.Mesh!;
        var vertices = ListPool<Vector3>.Get(mesh.VertexCount);
        var indices = ListPool<int>.Get(mesh.IndexCount);
        foreach (ref readonly var vertex in mesh.Vertices) vertices.Add(vertex.Position);
        indices.AddRange(mesh.Indices);
        using (var steps = deckNavigationMesh.Build(vertices, indices, island: null))
            while (steps.MoveNext())
                if (steps.Current.isBroken) throw new InvalidOperationException($"{Name} has no deck to stand on: {steps.Current.text}");
        ListPool<Vector3>.Release(vertices);
        ListPool<int>.Release(indices);
    }

    /// <summary>Wakes the passengers, a few in each frame.</summary>
    IEnumerator WakePassengers()
    {
        yield return null;
        var waking = ListPool<Agent>.Get(passengers.Count);
        waking.AddRange(passengers);
        var batch = (waking.Count + mostWakingFrames - 1) / mostWakingFrames;
        for (var i = 0; i < waking.Count; i++)
        {
            if (waking[i].IsAlive())
            {
                waking[i].body.stepSounds = false;
                waking[i].SpawnAgent();
            }
            if (i % batch == batch - 1) yield return null;
        }
        ListPool<Agent>.Release(waking);
    }

    protected override void OnStart() => AudioEventWrapper.PostEvent(ambienceSound, this);

    protected override void OnUpdate()
    {
        deckNavigationMesh.velocity = default;    // unless it goes on
        if (GetLanding() is not { } target || target.spot.island is { raidsPaused: true }) return;
        if (leaving) DepartStep(target);
        else ApproachStep(target);
    }

    void ApproachStep(Landing target)
    {
        if (progress < 1) SailIn(target.approach);
        if (!HasPassengers) return;
        SeekDefender(target);
        var data = FlowData;
        if (data.amount > 0) target.island!.enemyFaction.flow.AddPending(data);
    }

    void SailIn(ApproachRoute route)
    {
        if (passengerActivation?.MoveNext() == false) passengerActivation = null;
        var before = progress;
        progress += Time.Delta / route.inboundTime;
        if (before < 0.5f && progress >= 0.5f)
            foreach (var passenger in passengers)
                if (passenger.IsAlive()) passenger.body.stepSounds = true;
        var arriving = 1 - arrivingSeconds / route.inboundTime;
        if (before < arriving && progress >= arriving) Announce();
        MoveAlong(route);
        if (progress < 1) return;
        animator.Trigger(landTrigger);
        AudioEventWrapper.PostEvent(landSound, this);
        AudioEventWrapper.PostEvent(ambienceSound, this, AudioAction.Stop);
    }

    void Announce()
    {
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 6, DebugVerbosity.Minimal,
            $"lands with {PassengerCount} raiders, {nearestDefenderDistance:0.0} from the nearest defender");
        onArriving?.Invoke();
    }

    void MoveAlong(ApproachRoute route)
    {
        var before = Transform.Position;
        Transform.Position = Maths.Lerp(route.start, route.end, progress);
        if (Time.Delta > 0) deckNavigationMesh.velocity = (Transform.Position - before) / Time.Delta;
    }

    void SeekDefender(Landing target)
    {
        var (distance, direction, data) = (float.MaxValue, Vector3.Zero, TriFlow.Data.empty);
        target.island!.playerFaction.FlowField?.Sample(target.spot, ref distance, ref direction, ref data);
        (nearestDefenderDistance, nearestDefenderDirection, nearestDefender) = (distance, direction, data.agent);
    }

    /// <summary>What the field knows that leads defenders to raiders: from some way off on, the ship draws them to its beach.</summary>
    public TriFlow.Data FlowData
    {
        get
        {
            var (target, left) = (GetLanding()!, DistanceLeft);
            var amount = Maths.InverseLerp(feltFrom, near, left);
            return new(this, target.spot, dangerous: false, hittable: false, left, target.seaward * left, amount);
        }
    }

    /// <summary>Called when a defender stands where the ship is about to land.</summary>
    public void Threaten(Agent agent)
    {
        if (GetLanding() is not { } target || DistanceLeft is var left && left > near) return;
        var distance = Vector3.Distance(agent.navPos.worldPosition, target.spot.worldPosition);
        if (distance > near) return;
        var pressure = (1 - left) * (1 - distance) * agent.navPos.borderWeight;
        agent.ReportThreat(pressure, 0.4f * pressure);
    }

    /// <summary>Lets the shields along the rail stop most of a missile that hits a passenger.</summary>
    public void Shelter(Agent passenger, ref Attack attack)
    {
        if (attack.source is not Shootable) return;
        attack.damage *= behindShields;
        attack.knockback *= behindShields;
        attack.stun *= behindShields;
        attack.soundEvent = "";
        FightSounds.PlayCombatEvent(shieldSound, passenger);
        if (attack.source is not Arrow { Object.Active: true } arrow) return;    // the raider's own shield may have stopped it
        attack.effect = null;
        Stop(arrow, passenger.worldPosition);
    }

    /// <summary>Leaves an arrow in the shields along the rail, before somebody on deck whom it would have hit.</summary>
    void Stop(Arrow arrow, Vector3 victim)
    {
        const float shieldHeight = 0.09f, rail = 0.06f;
        var deck = deckNavigationMesh.Transform;
        var way = arrow.Transform.Forward;
        var (half, place) = (deckBounds.HalfSize, deck.InverseTransformPoint(victim));
        var side = deck.InverseTransformDirection(way).X > 0 ? -1 : 1;
        var point = new Vector3(side * (half.X + rail), shieldHeight, Math.Clamp(place.Z, -half.Z, half.Z));
        if (deckNavigationMesh.Get<SpriteStamperRoot>() is { } shields)
            arrow.LeaveIn(shields, deck.TransformPoint(point), way, isAfloat: true);
        arrow.ReturnToPool();
    }

    /// <summary>Takes everybody ashore who has not gone there by himself.</summary>
    public void SendAshore()
    {
        for (var i = passengers.Count - 1; i >= 0; i--) passengers[i].Get<Pirate>()!.GoAshore();
    }

    // Called by clips

    /// <summary>Hits all who stand on the beach where the bow runs up.</summary>
    public void Explode()
    {
        if (GetLanding() is not { } target) return;
        var (point, reach) = (target.spot.worldPosition, Radius + impactReach);
        impactEffect?.PlayAt(point with { Y = WorldConstants.waterLevel }, Vector3.UnitY);
        foreach (var passenger in passengers)
            if (passenger.moveAnimate.isActive) passenger.PlayAnimation(lurchAnimation, 0);
        var struck = ListPool<Agent>.Get();
        // copied, because others may ask for agents meanwhile
        struck.AddRange(AgentQueries.AgentsInRadius(point, reach, target.island!.playerFaction));
        var weight = HasPassengers ? 1 : emptyImpact;
        foreach (var agent in struck)
        {
            var away = agent.worldPosition - point;
            var strength = weight * VectorUtility.Remap(away.Length(), Radius, reach, impactStrength, 0);
            AttackSettings blow = new(0, impactKnockback * strength, 0, impactStun * strength);
            // A hero would be gone with one push into the sea, before he has struck a blow.
            var way = agent.squad is EnglishSquad squad && squad.HeroAgent == agent ? -target.seaward : away - target.seaward;
            agent.DealDamage(new(blow, 1, way.Normalised(), point, this, PassengerSquad, "Longship", effect: null));
            if (blow.knockback > 1) FightSounds.PlayCombatEvent(fallSound, agent);
        }
        if (struck.Count > 0) CameraShaker.AddShake(impactStrength * impactShake);
        ListPool<Agent>.Release(struck);
    }

    public void LandAnimComplete()
    {
        landed = true;
        if (!HasPassengers) Enabled = false;
        CallAfter(StopAnimator, 1);
    }

    void StopAnimator() => animator.Enabled = false;

    public void LaunchAnimComplete() => Enabled = true;

    // Back out to sea

    public void Depart()
    {
        CancelCall(StopAnimator);
        landed = false;
        leaving = true;
        animator.Enabled = true;
        animator.Trigger(launchTrigger);
        AudioEventWrapper.PostEvent(departSound, this);
        AudioEventWrapper.PostEvent(ambienceSound, this);
        onDepartStarted?.Invoke();
    }

    void DepartStep(Landing target)
    {
        if (progress > 0)
        {
            progress -= Time.Delta / target.approach.outboundTime;
            MoveAlong(target.approach);
            onDepartProgress?.Invoke(1 - progress);
            return;
        }
        onDeparted?.Invoke();
        Object.Active = false;
        AudioEventWrapper.PostEvent(ambienceSound, this, AudioAction.Stop);
    }

    protected override void OnDestroy()
    {
        AudioEventWrapper.PostEvent(ambienceSound, this, AudioAction.Stop);
        passengers.Clear();
        onArriving = onDepartStarted = onDeparted = null;
        onDepartProgress = null;
    }
}
