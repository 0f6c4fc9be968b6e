namespace Varnhold.Skerrywar;

/// <summary>Takes a squad into a house, where its soldiers are healed and new ones join it, and lets it out again.</summary>
/// <remarks>Squads can be sent to the house as to a spot. A player who points at the house means the squad inside.</remarks>
public sealed class SquadReplenishLocation : Component, IPathTarget, ISquadPickTarget, IIslandEnter, IIslandWipe, IIslandLeave
{
    /// <summary>Seconds that soldiers inside wait for the next one to come.</summary>
    const float gatherWait = 2;

    /// <summary>How many soldiers get out of a house that comes down.</summary>
    const int keptOnHouseLoss = 3;

    static readonly int highlightId = Animator.Id("Highlight"), hoverId = Animator.Id("Hover"), goldId = Animator.Id("Gold");

    // Set by the template

    /// <summary>Place in the door, looking into the house, and place of the flag of a squad inside.</summary>
    public Transform _entranceTransform = null!, _flagTransform = null!;

    public House house = null!;

    /// <summary>Seconds between two soldiers who come out.</summary>
    public float perAgentExitTime = 0.15f;

    public AudioEventReference agentEnterAudio = "Sfx/House/Entered", agentExitAudio = "Sfx/House/Left", healLoopAudio = "Sfx/House/Left",
        healCompleteAudio = "Sfx/House/HealComplete", healTickAudio = "Sfx/House/HealTick";

    /// <summary>Heard when another soldier is inside.</summary>
    public event Action? agentEntered;

    /// <summary>Heard with the number of healed soldiers, and later with the number of all soldiers.</summary>
    public event Action<int>? progressChanged;

    /// <summary>Heard when the soldiers come out.</summary>
    public event Action? released;

    /// <summary>Soldiers inside, in the order in which they will leave.</summary>
    readonly List<ReplenishComponent> occupants = new(16);

    readonly WeakRef<EnglishSquad> assigned = new();
    NavPos entranceNavPos;
    DistanceField distanceField = null!;
    bool healing;
    double startDeadline = double.MaxValue;
    float spawnInterval, healInterval;

    public EnglishSquad? squad => assigned.Target;

    public bool HasSquad => squad is not null;

    public bool IsAvailable => !HasSquad && house.IsStanding && !house.IsBurning;

    public int OccupantCount => occupants.Count;

    /// <summary>Whether the squad is leaving, so that nobody comes in any more.</summary>
    public bool IsExiting { get; private set; }

    public Transform entrance => _entranceTransform;

    public Transform flag => _flagTransform;

    public Vector3 PointAbove => Transform.Position + 0.5f * Vector3.UnitY;

    /// <summary>The spot nearest to the door.</summary>
    public NavSpot? EntranceSpot => NavSpot.FindNearest(entrance.Position, includeOccupied: true);

    public bool countsAsDirectHit => false;

    /// <remarks>Asked for each soldier in each frame, so it makes no garbage.</remarks>
    public bool ContainsAgent(Agent agent)
    {
        foreach (var inside in occupants)
            if (inside.GetAgent() == agent) return true;
        return false;
    }

    protected override void OnCreate() => house.onDone += OnHouseDone;

    // A place to go to

    public NavPos navPos => entranceNavPos;

    public Vector3 endPointPosition => entranceNavPos.worldPosition;

    public Box endPointBounds => new(endPointPosition, new(0.05f, 0.25f, 0.05f));

    public Mesh? endPointMesh => null;

    public float GetDistanceFrom(NavPos place) => distanceField.SampleDistance(place);

    public void SampleDistanceDir(NavPos place, out Vector3 direction, out float distance) =>
        distanceField.Sample(place, out direction, out distance);

    // With its island

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        var mesh = island.navigationMesh;
        var vertex = mesh.vertices.MinBy(v => Vector3.DistanceSquared(v.position, entrance.Position))!;
        entranceNavPos = new(vertex);
        distanceField = new(mesh, vertex.index, "ReplenishLocation");
        yield return new("SquadHealing");
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        if (HasSquad) released?.Invoke();
        Interrupt();
        occupants.Clear();
        Forget();
        yield return new("replenish");
    }

    public IEnumerator<GenInfo> OnIslandLeave(Island island)
    {
        yield return new("replenish");
    }

    /// <summary>Ends what goes on in the house, and what is heard of it.</summary>
    void Interrupt()
    {
        StopRoutines();
        AudioEventWrapper.PostEvent(healLoopAudio.id, this, AudioAction.Stop);
    }

    void Forget()
    {
        if (squad is { } known) known.patherSquad.targetChanged -= OnNewOrder;
        assigned.Target = null;
        (IsExiting, healing, startDeadline) = (false, false, double.MaxValue);
    }

    // How the house shows that squads can come, or that it gives coins

    public void SetHighlight(bool value) => house.animator?.Set(highlightId, value);

    public void SetHover(bool value) => house.animator?.Set(hoverId, value);

    public void PlayGold() => house.animator?.Trigger(goldId);

    // Going in

    /// <summary>Lets the house expect a squad, whose soldiers then come one by one.</summary>
    /// <param name="spawnInterval">Seconds that it takes to find a new soldier, and to heal one.</param>
    public void AssignSquad(EnglishSquad squad, float spawnInterval, float healInterval)
    {
        (this.spawnInterval, this.healInterval, startDeadline) = (spawnInterval, healInterval, double.MaxValue);
        assigned.Target = squad;
        squad.patherSquad.targetChanged += OnNewOrder;
    }

    /// <summary>Sends new soldiers to a squad.</summary>
    public void FillInstantly(EnglishSquad squad, int count)
    {
        AssignSquad(squad, 100, 100);
        for (var i = 0; i < count; i++) RecruitSoldier();
        BeginExit(perAgentExitTime, isExpected: squad.patherSquad.target is not null);    // the squad may be on its way to another house
    }

    /// <summary>Gives the healing up at once. Soldiers who are inside come out.</summary>
    public void CancelReplenish()
    {
        Interrupt();
        while (occupants.Count > 0) ReleaseOccupant(0);
        Forget();
    }

    /// <summary>Lets soldiers out who are inside.</summary>
    public void ReleaseNow()
    {
        if (!IsExiting && HasSquad && occupants.Count > 0) BeginExit(1);
    }

    /// <summary>Called when a soldier is through the door.</summary>
    public void AgentArrived(ReplenishComponent soldier)
    {
        var agent = soldier.GetAgent()!;
        if (IsExiting || agent.squad != squad)
        {
            soldier.Leave(this);
            return;
        }
        AudioEventWrapper.PostEvent(agentEnterAudio.id, agent);
        occupants.Insert(agent == squad!.HeroAgent ? 0 : occupants.Count, soldier);
        agentEntered?.Invoke();
        startDeadline = Time.Now + gatherWait;
        TryStart();
    }

    /// <summary>Called when a soldier has died who was on his way or inside.</summary>
    public void AgentRemoved(Agent agent)
    {
        occupants.RemoveAll(inside => inside.GetAgent() == agent);
        TryStart();
    }

    protected override void OnUpdate() => TryStart();

    void TryStart()
    {
        if (squad is not { } guests || healing || IsExiting || occupants.Count == 0) return;
        if (occupants.Count == guests.agents.Count || Time.Now > startDeadline) StartRoutine(Heal(guests));
    }

    IEnumerator Heal(EnglishSquad guests)
    {
        healing = true;
        AudioEventWrapper.PostEvent(healLoopAudio.id, this);
        for (var i = 0; i < guests.agents.Count; i++)
        {
            yield return Wait.Seconds(healInterval);
            if (i >= guests.agents.Count) break;
            guests.agents[i].HealToFull();
            progressChanged?.Invoke(i + 1);
            AudioEventWrapper.PostEvent(healTickAudio.id, this);
        }
        while (guests.agents.Count < guests.SquadSize)
        {
            yield return Wait.Seconds(spawnInterval);
            RecruitSoldier();
            progressChanged?.Invoke(OccupantCount);
            AudioEventWrapper.PostEvent(healTickAudio.id, this);
        }
        AudioEventWrapper.PostEvent(healCompleteAudio.id, this);
        BeginExit(perAgentExitTime);
    }

    void RecruitSoldier()
    {
        var soldier = squad!.CreateAgent(squad.SoldierTemplate, entranceNavPos);
        soldier.SpawnAgent();
        var inside = soldier.GetOrAddComponent<ReplenishComponent>();
        inside.BeginIndoors();
        occupants.Add(inside);
    }

    // Coming out

    /// <summary>Lets the squad out when the player wants it elsewhere.</summary>
    void OnNewOrder(IPathTarget? target) => BeginExit(perAgentExitTime, target is not null);

    /// <param name="isExpected">Whether the soldiers know where to go. Otherwise they gather before the house.</param>
    void BeginExit(float delay, bool isExpected = false)
    {
        Interrupt();
        (IsExiting, healing) = (true, false);
        var guests = squad!;
        guests.patherSquad.targetChanged -= OnNewOrder;
        if (!isExpected && guests.navSpotController.NavSpot is null && EntranceSpot is { } spot)
            SquadOrders.MoveOrDisplace(guests, spot, drawRoute: false);
        StartRoutine(Exit(guests, delay));
    }

    IEnumerator Exit(EnglishSquad guests, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        released?.Invoke();
        while (occupants.Count > 0)
        {
            ReleaseOccupant(0);
            yield return Wait.Seconds(perAgentExitTime);
        }
        if (guests.IsAlive())
            foreach (var soldier in guests.agents.ToArray()) soldier.NotifyTreatFinished();
        Forget();
    }

    void ReleaseOccupant(int index)
    {
        var soldier = occupants[index];
        occupants.RemoveAt(index);
        if (soldier.GetAgent().Alive() is not { } agent) return;
        soldier.Leave(this);
        AudioEventWrapper.PostEvent(agentExitAudio.id, agent);
    }

    /// <summary>Lets the first soldiers out of a house that comes down. The others are lost.</summary>
    void OnHouseDone()
    {
        if (!HasSquad) return;
        released?.Invoke();
        foreach (var buried in occupants.Skip(keptOnHouseLoss).ToArray()) buried.GetAgent()!.LeaveSquad();
        if (!IsExiting) BeginExit(0);
    }

    protected override void OnDestroy()
    {
        house.onDone -= OnHouseDone;
        occupants.Clear();
        (agentEntered, released, progressChanged) = (null, null, null);
    }
}
