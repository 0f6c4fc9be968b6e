namespace Varnhold.Skerrywar;

/// <summary>Lets a hero carry a mine to a spot and set it down there, or wherever he is when he has to stop.</summary>
public sealed class MineLayerComponent : AgentComponent
{
    /// <summary>Seconds after which the hero gives up the walk.</summary>
    const float longestWalk = 2;

    const float arrival = 0.1f;

    /// <summary>Factors on the hero's pace while he carries a mine, and on how easily others push him aside.</summary>
    const float pace = 0.6f, yield = 0.1f;

    /// <summary>How far the hero can throw the mine if he runs out of time, and if he is interrupted.</summary>
    const float throwReach = 0.5f, dropReach = 0.2f;

    static readonly AudioEventReference defaultPlaceSound = "Sfx/Torch/Throw";

    /// <summary>The hand that carries the mine.</summary>
    public Transform attachmentTransform = null!;

    ProximityMine? mine;
    NavSpot? target;
    NavPos landingPoint;
    Action? finished;
    AudioEventReference? placeSound;

    public AgentState mineLayingState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        mineLayingState = new("MineLaying", agent.exclusives, exclusive: true);
        mineLayingState.AddUpdate(LayingStep);
        mineLayingState.onExit += OnLayingEnd;
    }

    /// <param name="finished">Called once, whatever comes of it.</param>
    public void BeginLaying(ProximityMine mine, NavSpot spot, Action finished, AudioEventReference? placeSound = null)
    {
        const float scatter = 0.1f;
        (this.mine, target, this.finished, this.placeSound) = (mine, spot, finished, placeSound);
        landingPoint = spot.navPos;
        landingPoint.Move(Chance.Main.InUnitSphere() * scatter);
        mine.Object.SetParent(attachmentTransform.Object, keepWorldPose: false);
        mine.Transform.LocalPosition = new(0, -0.05f, 0.04f);
        mineLayingState.Activate();
    }

    void LayingStep()
    {
        target!.SampleDistanceDir(agent.navPos, out var way, out var distance);
        if (distance < arrival) PlaceMine(landingPoint);
        else if (mineLayingState.timeActive > longestWalk)
        {
            PlaceWithin(throwReach);
            agent.body.RestartStep();    // he turns back at once
        }
        else
        {
            agent.heading = way;
            agent.SetLook(way, speed: 720, threshold: 20);
            agent.friendlyYield = agent.enemyYield = yield;
            agent.speed = agent.baseSpeed * pace;
        }
    }

    void PlaceWithin(float reach)
    {
        var from = mine!.Transform.Position;
        var place = agent.navPos.isValid ? agent.navPos : landingPoint;    // he may have been thrown off his feet
        place.worldPosition = from + (landingPoint.worldPosition - from).ClampMagnitude(reach);
        PlaceMine(place);
    }

    void PlaceMine(NavPos place)
    {
        if (mine is null) return;
        mine.Throw(place);
        mine = null;
        FightSounds.PlayCombatEvent(placeSound ?? defaultPlaceSound, agent);
        mineLayingState.Deactivate();
    }

    /// <summary>Sets the mine down, also when the hero was hit or has died.</summary>
    void OnLayingEnd()
    {
        if (mine is not null && landingPoint.hasIsland) PlaceWithin(dropReach);    // otherwise the whole island is being removed
        finished?.Invoke();
        finished = null;
    }
}
