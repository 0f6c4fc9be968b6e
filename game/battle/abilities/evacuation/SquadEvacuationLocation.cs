namespace Varnhold.Skerrywar;

/// <summary>The place where a squad can board a longship that lies empty on the beach.</summary>
public sealed class SquadEvacuationLocation : Component, IPathTarget, ISquadPickTarget
{
    /// <summary>Soldiers nearer than this go straight to the ship.</summary>
    const float nearDistance = 1.5f;

    static readonly int highlightId = Animator.Id("Highlight"), hoverId = Animator.Id("Hover");

    // Set by the template
    public Longship ship = null!;
    public Animator? uiAnimator;

    /// <summary>Heard when the ship sets sail, when it is far out, and when it is gone.</summary>
    public event Action? onDeparted, onHalfway, onGone;

    readonly WeakRef<EnglishSquad> assigned = new();
    readonly List<Agent> boarded = [];
    public DistanceField distanceField { get; private set; } = null!;

    /// <summary>How many people the deck holds, in the unit of <see cref="Agent.Area"/>.</summary>
    public float capacity { get; private set; }

    /// <summary>The place on the beach before the bow.</summary>
    public NavPos navPos { get; private set; }

    /// <summary>The place on the deck for people aboard.</summary>
    public NavPos deckNavPos { get; private set; }

    public bool departed { get; private set; }

    public EnglishSquad? squad => assigned.Target;

    public bool countsAsDirectHit => false;

    public int BoardedCount => boarded.Count;

    public Vector3 IconPoint => ship.deckNavigationMesh.Transform.Position;

    public Vector3 endPointPosition => navPos.worldPosition;

    public Box endPointBounds => new(endPointPosition, new(0.05f, 0.25f, 0.05f));

    public Mesh? endPointMesh => null;

    /// <summary>Called once, when the ship has its place on the shore.</summary>
    public void Setup()
    {
        capacity = ship.DeckCapacity;
        navPos = ship.GetLanding()!.spot;
        var middle = ship.Transform.Position - ship.Transform.Forward * (ship.Length / 2);
        deckNavPos = new(ship.deckNavigationMesh, middle, isWorldPoint: true, heightWeight: 1);
        distanceField = new(navPos.mesh!, navPos.nearestVertex.index, "EvacuationLocation");
        ship.onDeparted += OnShipGone;
        ship.onDepartProgress += OnShipProgress;
    }

    protected override void OnEnable() => SetHighlight(false);

    /// <param name="size">Room that all who want to come along need.</param>
    public bool IsAvailable(float size) => ship is { landed: true, HasPassengers: false } && size < capacity && squad is null;

    public void AssignSquad(EnglishSquad? value) => assigned.Target = value;

    public void AddBoarded(Agent soldier) => boarded.Add(soldier);

    public void RemoveBoarded(Agent soldier) => boarded.Remove(soldier);

    public bool IsBoarded(Agent soldier) => boarded.Contains(soldier);

    /// <summary>Lets those who are aboard go ashore again.</summary>
    public void LetOff()
    {
        foreach (var soldier in boarded)
            if (soldier.IsAlive()) soldier.navPos = navPos;
        boarded.Clear();
    }

    public void Depart()
    {
        ship.Depart();
        departed = true;
        onDeparted?.Invoke();
    }

    void OnShipProgress(float progress)
    {
        if (progress > 0.5f) onHalfway?.Invoke();
    }

    void OnShipGone()
    {
        onGone?.Invoke();
        foreach (var soldier in boarded)
            if (soldier.IsAlive()) soldier.navigation.Deactivate();
    }

    public void SetHighlight(bool value)
    {
        if (Object.ActiveInScene) uiAnimator?.Set(highlightId, value);
    }

    public void SetHover(bool value) => uiAnimator?.Set(hoverId, value);

    public float GetDistanceFrom(NavPos place)
    {
        SampleDistanceDir(place, out _, out var distance);
        return distance;
    }

    public void SampleDistanceDir(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (Vector3.Zero, 0);
        if (!place.hasIsland) return;    // then the place is on the deck
        distanceField.Sample(place, out direction, out distance);
        if (distance >= nearDistance) return;
        var way = endPointPosition - place.worldPosition;
        (direction, distance) = (way.ClampMagnitude(1), way.Length());
    }

    protected override void OnDestroy()
    {
        boarded.Clear();
        (onDeparted, onHalfway, onGone) = (null, null, null);
    }
}
