namespace Varnhold.Skerrywar;

/// <summary>Knows where a squad of the player's is going, and keeps the soldiers at the pace of their hero.</summary>
public sealed class EnglishPatherSquad : SquadCoordinatorAgentTracker<EnglishPatherAgent>
{
    /// <summary>
    /// How far a soldier may be behind or ahead of the hero before his pace changes, and how far beyond that it changes most.
    /// </summary>
    const float tolerance = 0.3f, farOff = 1;

    const float slowest = 0.8f, fastest = 1.2f;

    EnglishPatherVisualizer? visualizer;

    /// <summary>Told when the squad goes elsewhere.</summary>
    public event Action<IPathTarget?>? targetChanged;

    public IPathTarget? target { get; private set; }

    public override void Init(Squad squad)
    {
        base.Init(squad);
        visualizer = Get<EnglishPatherVisualizer>();
    }

    /// <param name="drawRoute">Whether the player is shown the way.</param>
    public void SetTarget(IPathTarget? target, bool drawRoute)
    {
        this.target = target;
        targetChanged?.Invoke(target);
        visualizer?.ShowPath(target, drawRoute);
    }

    protected override void OnUpdate()
    {
        if (playerSquad?.HeroAgent is not { } hero) return;
        foreach (var pather in tracked) pather.speedFactor = hero.navPos.isValid ? PaceFor(pather.orderDistance - hero.orderDistance) : 1;
    }

    /// <param name="behind">How much further the soldier has to go than the hero.</param>
    static float PaceFor(float behind)
    {
        var beyond = behind - Math.Clamp(behind, -tolerance, tolerance);
        return VectorUtility.Remap(beyond, -farOff, farOff, slowest, fastest);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        targetChanged = null;
        target = null;
    }
}
