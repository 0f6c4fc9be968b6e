namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Keeps the flow field that leads to a faction's people up to date while they fight.</summary>
/// <remarks>
/// Everybody on the island reports once a frame. After that the result of the last pass is taken over, and the next one
/// starts from the reports, beside the rest of the frame.
/// </remarks>
public sealed class TriFlowBehaviour : IslandComponent, IIslandAwake, IIslandFirstEnter, IIslandPlay, IIslandWipe
{
    /// <summary>
    /// Milliseconds for which a pass may hold up a frame. If it takes longer, the field stays as it is for one frame more.
    /// </summary>
    const float FramePatience = 1;

    /// <summary>The patience when a battle is over: the field has to be done, and no pass takes nearly so long.</summary>
    const float LastPatience = 1000;

    readonly List<TriFlowSource> pending = [];
    Faction? faction;
    NavigationMesh? navMesh;
    TriFlowWorker? worker;

    /// <summary>The field that soldiers read. The island has it from its first visit on.</summary>
    public TriFlowField? field { get; private set; }

    /// <summary>Whether both sides are on the island, so that the field has to follow them.</summary>
    public bool active { get; private set; }

    public void OnIslandAwake(Island island)
    {
        Enabled = false;
        faction = GetAbove<Faction>();
    }

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        navMesh = island.navigationMesh;
        worker = new(navMesh);
        yield return new("TriFlowBehavior");
        field = new(navMesh);
        yield return new("TriFlowBehavior");
    }

    public IEnumerator<GenInfo> OnIslandPlay(Island island)
    {
        Enabled = true;
        yield return new("Start Triflow");
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        Rest();
        pending.Clear();
        Enabled = false;
        yield return new("End Triflow");
    }

    protected override void OnDestroy()
    {
        Rest();
        pending.Clear();
    }

    /// <summary>
    /// Adds somebody to whom the field leads from the next pass on. People who stand on no ground of this island are left out.
    /// </summary>
    public void AddPending(Data data)
    {
        if (data.navPos.isValid && data.navPos.mesh == navMesh) pending.Add(new(data));
    }

    protected override void OnLateUpdate()
    {
        if (worker is null || island is not { state: Island.IslandPhase.Playing }) return;
        if (worker.Finish(FramePatience)) HandOver(worker);
        pending.Clear();
    }

    void HandOver(TriFlowWorker worker)
    {
        if (pending.Count == 0 || faction is not { enemy.agents.Count: > 0 })
        {
            if (active) Rest();
            return;
        }
        if (!active) IslandGenerator.AddBlockers(this, this);
        active = true;
        if (!worker.hasFailed) worker.builder.CopyFieldTo(field!);
        worker.builder.SetSources(pending);
        worker.Begin();
    }

    /// <summary>Empties the field, so that it leads nowhere any more.</summary>
    void Rest()
    {
        active = false;
        IslandGenerator.RemoveBlockers(this, this);
        if (worker is null) return;
        if (worker.Finish(LastPatience)) worker.builder.Clear();
        else worker = new(navMesh!);   // the old worker may go on, but nobody reads what it does
        field?.Reset();
    }
}
