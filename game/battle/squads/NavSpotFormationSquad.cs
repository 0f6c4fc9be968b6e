using FormationSlot = Varnhold.Skerrywar.EnglishFormationAgent.FormationSlot;

namespace Varnhold.Skerrywar;

/// <summary>
/// Gives each soldier of a squad a place of his own around the spot where it stands, and
/// lets them exchange places so that nobody walks further than he must.
/// </summary>
/// <remarks>The component is on while the squad goes to a spot or stands there. The first soldier is the hero.</remarks>
public sealed class NavSpotFormationSquad : SquadCoordinatorAgentTracker<EnglishFormationAgent>
{
    /// <summary>The distance between two soldiers' places, as a factor on the sum of their radii.</summary>
    const float spacing = 1.01f;

    /// <summary>Share of an overlap between two places that one pass removes, and how many passes are made at once.</summary>
    const float pushStrength = 0.2f;
    const int firstPushes = 4;

    /// <summary>
    /// Soldiers who come further than this, and not from about the direction in which they are to look, turn only when they are there.
    /// </summary>
    const float longWay = 1.5f, sameDirection = 0.7f;

    /// <summary>How near to their places the first soldier must be, and then the others, to count as arrived.</summary>
    const float firstArrival = 0.1f, arrival = 0.2f;

    /// <summary>Seconds that the squad waits for soldiers who are late, and in which the soldiers turn one after the other.</summary>
    const float patience = 0.5f, patienceForEach = 0.2f, turnTime = 0.2f;

    /// <summary>How much the slope below a soldier's place counts in where he looks, compared with the direction of the spot.</summary>
    const float slopeWeight = 3;

    /// <summary>
    /// Two soldiers who are this near to their places keep them. Others exchange them if their ways become shorter than this share.
    /// </summary>
    const float nearEnough = 0.1f, worthIt = 0.99f;

    /// <summary>
    /// How much nearer to where the hero is to be another place must lie, as a share of his radius. Before his people he gives up his own
    /// for less: in an even number of rows, the place behind him may be nearer by only half a radius.
    /// </summary>
    const float clearlyBetter = 1, betterThanInFront = 0.25f;

    /// <summary>The places of the soldiers, numbered as those of a <see cref="FormationGrid"/>. Their owners may change.</summary>
    readonly List<FormationSlot> slots = [];

    NavSpot? previousNavSpot;
    EnglishPatherSquad patherSquad = null!;
    bool spawnComplete;
    int swapCursor;

    /// <summary>The spot where the squad stands or goes.</summary>
    public NavSpot? navSpot { get; private set; }

    /// <summary>Whether all soldiers are on their places and look where they are to look.</summary>
    public bool settled { get; private set; }

    public override void Init(Squad squad)
    {
        Enabled = false;
        base.Init(squad);
        if (playerSquad is not { } player) return;
        player.onSquadSpawnCompleteDelegate += OnSpawnComplete;
        player.onAgentSpawned += _ => UpdateFormation();
        player.onAgentRemoved += _ => UpdateFormation();
        patherSquad = player.GetCoordinator<EnglishPatherSquad>();
        patherSquad.targetChanged += OnPathTargetChanged;
    }

    protected override void OnTracked(EnglishFormationAgent component)
    {
        slots.Add(component.slot);
        component.Enabled = Enabled;
        component.GetAgent()!.dead.onEnter += () => GiveUpSlot(component);
    }

    /// <summary>Takes away the place of a soldier who fell. The others close the gap at once.</summary>
    void GiveUpSlot(EnglishFormationAgent fallen)
    {
        if (!tracked.Remove(fallen)) return;
        slots.Remove(fallen.slot);
        UpdateFormation();
    }

    protected override void OnUntracked(EnglishFormationAgent component) => slots.Remove(component.slot);

    void OnSpawnComplete()
    {
        spawnComplete = true;
        UpdateFormation();
    }

    void OnPathTargetChanged(IPathTarget? target)
    {
        StopRoutines();
        if (target is not NavSpot) Enabled = false;
    }

    /// <param name="spot">The new spot. Null: each soldier is on his own.</param>
    public void SetNavSpot(NavSpot? spot)
    {
        navSpot = spot;
        Enabled = spot is not null;
        UpdateFormation();
    }

    protected override void OnEnable() => Broadcast(static soldier => soldier.Enabled = true);

    protected override void OnDisable() => Broadcast(static soldier => soldier.Enabled = false);

    /// <summary>Lays out the places of all soldiers anew.</summary>
    public void UpdateFormation()
    {
        StopRoutines();
        if (!IsRunning || !spawnComplete || GameMaster.IsQuitting || navSpot is not { } spot) return;
        var (forward, distance) = (Vector3.UnitZ, 0f);
        if (previousNavSpot.Alive() is { } previous)
        {
            previous.SampleDistanceDir(spot.navPos, out var back, out distance);
            forward = -back;
        }

        var grid = new FormationGrid(slots.Count, spot);
        var isSpoilt = false;
        for (var i = 0; i < slots.Count; i++)
        {
            var slot = slots[i];
            slot.offset = grid.SlotOffset(i) * (2 * spacing * RadiusOf(slot));
            isSpoilt |= !Place(slot, spot);
            slot.forward = forward;
            slot.lastMove = Vector3.Zero;
        }
        if (isSpoilt)
        {
            var left = firstPushes;
            while (left > 0 && PushSlots()) left--;
            if (left == 0) StartRoutine(KeepPushing());
        }
        StartRoutine(Turn(distance, forward, spot.facing));
        previousNavSpot = spot;
    }

    /// <summary>
    /// Moves a place to where it belongs, or as near as the way from the spot is free, so that a soldier can go straight there.
    /// </summary>
    /// <returns>Whether the place is where it belongs.</returns>
    static bool Place(FormationSlot slot, NavSpot spot)
    {
        for (var share = 1f; share > 0; share -= 0.2f)
        {
            slot.navPos = spot.navPos;
            var hasArrived = slot.navPos.Move(slot.offset * share);
            if (IsOpen(spot, slot.navPos)) return hasArrived && share == 1;
        }
        slot.navPos = spot.navPos;
        return false;
    }

    /// <summary>
    /// Whether the way is free between the spot and a place. Beside a corner only one of the two directions may be, so both are asked.
    /// </summary>
    static bool IsOpen(NavSpot spot, NavPos place) => spot.navPos.TriCast(place) && place.TriCast(spot.navPos);

    static float RadiusOf(FormationSlot slot) => slot.owner.GetAgent()!.Radius;

    IEnumerator KeepPushing()
    {
        while (PushSlots()) yield return null;
    }

    /// <summary>Moves places apart that the rim of the ground has brought too near.</summary>
    /// <returns>Whether any two places were too near.</returns>
    bool PushSlots()
    {
        var moved = false;
        for (var i = 0; i < slots.Count; i++)
        {
            for (var j = i + 1; j < slots.Count; j++)
            {
                FormationSlot a = slots[i], b = slots[j];
                var apart = a.navPos.position - b.navPos.position;
                var room = (RadiusOf(a) + RadiusOf(b)) * spacing;
                var distance = apart.Length();
                if (distance >= room) continue;
                var push = (distance > 0 ? apart / distance : Chance.Main.InUnitSphere()) * ((room - distance) * pushStrength);
                a.lastMove += push;
                b.lastMove -= push;
                moved = true;
            }
        }
        foreach (var slot in slots)
        {
            if (slot.lastMove.Equals(Vector3.Zero)) continue;
            var pushed = slot.navPos + slot.lastMove;
            if (IsOpen(navSpot!, pushed)) slot.navPos = pushed;
            slot.lastMove = Vector3.Zero;
        }
        return moved;
    }

    /// <summary>Lets the soldiers look ahead until they are on their places, and then out from the spot, one after the other.</summary>
    IEnumerator Turn(float distance, Vector3 forward, Vector3 facing)
    {
        var isLong = (distance > longWay || !settled) && Vector3.Dot(forward, facing) < sameDirection;
        var untilNext = isLong ? Wait.Seconds(turnTime / slots.Count) : null;
        if (isLong)
        {
            settled = false;
            foreach (var slot in slots) (slot.settled, slot.forward) = (false, forward);
            yield return null;
            for (var i = 0; !HasArrived(i, firstArrival); i++) yield return null;
            var deadline = Time.Now + patience;
            for (var i = 0; Time.Now < deadline; i++)
            {
                if (tracked.Count > 0 && tracked[i % tracked.Count].slot is { settled: false } slot && HasArrived(i, arrival))
                {
                    slot.settled = true;
                    deadline = Math.Max(deadline, Time.Now + patienceForEach);
                }
                yield return null;
            }
        }
        settled = true;
        for (var i = 0; i < slots.Count; i++)
        {
            var slot = slots[i];
            slot.settled = true;
            slot.forward = (facing + slopeWeight * slot.navPos.normal).Flatten().Normalised();
            if (isLong) yield return untilNext;
        }
    }

    /// <summary>Whether a soldier is near enough to his place. Called with the next number in each frame.</summary>
    bool HasArrived(int i, float near) => tracked.Count > 0 && tracked[i % tracked.Count].GetAgent()!.orderDistance < near;

    protected override void OnUpdate()
    {
        if (navSpot.Alive() is null || tracked.Count < 2) return;
        AssignLeaderSlot();
        SwapSlots();
    }

    /// <summary>
    /// Gives the hero the place in the middle of his people, or one behind them if he is to stay further away from the enemy.
    /// </summary>
    /// <remarks>
    /// The enemy's direction is the one from the spot, and a place has to be clearly better. Else each step of the hero would call for the
    /// next one, and he would run to and fro among his people.
    /// </remarks>
    void AssignLeaderSlot()
    {
        var leader = tracked[0].GetAgent()!;
        if (!leader.navPos.isValid) return;
        var foeWay = playerSquad!.faction.enemy.FlowField?.GetDirection(navSpot!.navPos) ?? Vector3.Zero;
        var wanted = navSpot!.navPos.position - foeWay * (leader.Radius * playerSquad.formationOffset);
        var best = tracked[0];
        foreach (var soldier in tracked)
        {
            if (!soldier.GetAgent()!.navPos.isValid) return;
            if (DistanceTo(soldier) < DistanceTo(best)) best = soldier;
        }
        var isInFront = Vector3.Dot(foeWay, tracked[0].slot.navPos.position - navSpot.navPos.position) > 0;
        var gain = leader.Radius * (isInFront ? betterThanInFront : clearlyBetter);
        if (DistanceTo(best) < DistanceTo(tracked[0]) - gain) EnglishFormationAgent.SwapSlots(tracked[0], best);

        float DistanceTo(EnglishFormationAgent soldier) => Vector3.Distance(wanted, soldier.slot.navPos.position);
    }

    /// <summary>
    /// Exchanges the places of two soldiers if both would walk less. Each frame looks at one soldier; the hero keeps his place.
    /// </summary>
    void SwapSlots()
    {
        if (++swapCursor >= tracked.Count) swapCursor = 1;
        var soldier = tracked[swapCursor];
        var agent = soldier.GetAgent()!;
        if (!agent.navPos.isValid) return;
        var own = agent.orderDistance;
        for (var i = 1; i < tracked.Count; i++)
        {
            var other = tracked[i].GetAgent()!;
            if (i == swapCursor || !other.navPos.isValid || own + other.orderDistance < nearEnough) continue;
            var (swappedOwn, swappedOther) =
                (other.brain.currentOrder.SampleDistance(agent.navPos), agent.brain.currentOrder.SampleDistance(other.navPos));
            if (Cost(swappedOwn, swappedOther) < Cost(own, other.orderDistance) * worthIt)
                EnglishFormationAgent.SwapSlots(soldier, tracked[i]);
        }

        static float Cost(float a, float b) => a + b + Math.Max(a, b);
    }
}
