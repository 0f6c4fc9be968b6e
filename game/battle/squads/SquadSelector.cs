namespace Varnhold.Skerrywar;

/// <summary>Knows which squad the player has chosen, and finds the one he points at. While one is chosen, time runs slowly.</summary>
public sealed class SquadSelector : Singleton<SquadSelector>,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const string error = "UI/InGame/Error";
    const double never = double.MaxValue;

    /// <summary>How fast time runs while the player thinks.</summary>
    const float slowMotion = 0.1f;

    /// <summary>Added to a squad's box, on each side, for players who point beside it.</summary>
    const float pickRoom = 0.5f;

    /// <summary>
    /// A figure, as pointers find it: how far around a line that begins and ends at these heights, for a soldier of size 1.
    /// </summary>
    const float figureReach = 0.11f, figureFrom = 0.1f, figureTo = 0.32f;

    /// <summary>How far the ground may lie before a figure that is still seen.</summary>
    const float depth = 0.3f;

    public AudioEventReference selectionRepeatSoundEventId = "Sfx/PauseCough";
    public AudioEventReference primarySelectSound = "UI/InGame/UnitSelect";
    public AudioEventReference secondarySelectSound = "UI/InGame/UnitSwitch";

    /// <summary>Seconds after which soldiers answer again when they are chosen.</summary>
    public float selectionSoundRepeatTime = 3;

    /// <summary>Told with the squad that is chosen now, if any.</summary>
    public event Action<EnglishSquad?>? onSquadSelectionChanged;

    /// <summary>Set by those who draw signs over squads: tells whose sign is at a point of the screen.</summary>
    public Func<Vector2, EnglishSquad?>? signAt;

    /// <summary>The chosen squad. It is remembered while the selection is hidden.</summary>
    readonly WeakRef<EnglishSquad> selectedRef = new();

    readonly WeakRef<Island> islandRef = new();
    State selectionState = null!, tutorialState = null!;
    EndOfLevel end = null!;
    double lastReminderTime = never;

    /// <summary>The player's squads. Each keeps its number, also when another one has fallen.</summary>
    public IReadOnlyList<Squad> squads => islandRef.Target?.playerFaction.squads ?? [];

    bool isSelecting => selectionState is { IsActive: true };

    public EnglishSquad? selected => isSelecting ? selectedRef.Target : null;

    public int selectedIndex => selected is { } squad ? IndexOf(squad) : -1;

    public void OnAwake(IslandGameplayManager manager)
    {
        selectionState = manager.islandStateTree.selectionState;
        tutorialState = manager.islandStateTree.tutorialState;
        end = manager.endOfLevel;
        selectionState.ActiveChanged += OnSelectionStateChanged;
    }

    public void OnSetup(Island island) => islandRef.Target = island;

    public void OnWipe(Island island)
    {
        SelectSquad(null, playSound: false);
        islandRef.Target = null;
        selectedRef.Target = null;
    }

    public int IndexOf(EnglishSquad squad)
    {
        for (var i = 0; i < squads.Count; i++)
            if (squads[i] == squad) return i;
        return -1;
    }

    /// <param name="squad">The squad to choose. Null: no squad is chosen any more.</param>
    /// <param name="playSound">Whether the squad is heard and seen to be chosen.</param>
    public void SelectSquad(EnglishSquad? squad, bool playSound)
    {
        var current = selected;
        if (squad is null ? !isSelecting : squad == current || !squad.CanTakeOrders) return;
        current?.SetSelected(false, showEffect: false);
        if (squad is null) selectionState.Deactivate();
        else
        {
            selectedRef.Target = squad;
            squad.SetSelected(true, playSound);
            selectionState.Activate();
            var isSwitch = current is not null && !InputHelpers.IsControllerType(ControllerKind.Mouse);
            AudioEventWrapper.PostEvent(isSwitch ? secondarySelectSound : primarySelectSound);
        }
        onSquadSelectionChanged?.Invoke(squad);
    }

    /// <returns>Whether the squad of that number is chosen now.</returns>
    public bool SelectIndex(int index)
    {
        if (!squads.HasIndex(index) || squads[index] is not EnglishSquad { CanTakeOrders: true } squad)
        {
            AudioEventWrapper.PostEvent(error);
            return false;
        }
        SelectSquad(squad, playSound: true);
        return selected == squad;
    }

    public void SelectNext() => Cycle(1);

    public void SelectPrevious() => Cycle(-1);

    /// <summary>
    /// Chooses the next squad in one direction. A squad that was let be comes first, and after one that has fallen the first of all.
    /// </summary>
    void Cycle(int step)
    {
        var current = selectedRef.Target is { CanTakeOrders: true } known ? known : null;
        if (current is not null && selected is null)
        {
            SelectSquad(current, playSound: true);
            return;
        }
        var (count, index) = (squads.Count, current is null ? 0 : IndexOf(current) + step);
        for (var i = 0; i < count; i++, index += step)
        {
            if (squads[(index + count) % count] is not EnglishSquad { CanTakeOrders: true } next || next == current) continue;
            SelectSquad(next, playSound: true);
            return;
        }
        AudioEventWrapper.PostEvent(error);
    }

    /// <summary>The squad at a point of the screen: whose sign or soldier is seen there, or else the nearest one.</summary>
    /// <param name="isDirectHit">Whether the player points right at the squad, and it is not the chosen one.</param>
    public EnglishSquad? PickSquad(Vector2 screenPoint, out RayHit hit, out bool isDirectHit)
    {
        var ray = LevelCamera.Instance.Camera.ScreenRay(screenPoint);
        var isGround = Physics.Raycast(ray, out hit, layers: GameLayers.selectionMask);
        var seen = signAt?.Invoke(screenPoint) ?? FigureAt(ray, isGround ? hit.Distance + depth : float.MaxValue);
        if (seen is null) return GetSquadFromRaycast(hit, out isDirectHit);
        isDirectHit = seen != selected;
        return seen;
    }

    /// <summary>The squad of the foremost soldier on a line of sight.</summary>
    EnglishSquad? FigureAt(Ray sight, float farthest)
    {
        EnglishSquad? foremost = null;
        foreach (var candidate in squads)
        {
            if (candidate is not EnglishSquad { CanTakeOrders: true } squad) continue;
            foreach (var soldier in squad.activeAgents)
            {
                var (foot, up) = (soldier.Transform.Position, Vector3.UnitY * soldier.Transform.LocalScale.Y);
                var distance = Vector3.Dot(foot - sight.Origin, sight.Direction);
                if (distance >= farthest) continue;
                var (from, to) = (FromSight(foot + figureFrom * up), FromSight(foot + figureTo * up));
                if (VectorUtility.ClosestPointOnSegment(from, to, default).Length() < figureReach * up.Y)
                    (foremost, farthest) = (squad, distance);
            }
        }
        return foremost;

        Vector3 FromSight(Vector3 point) => point - sight.At(Vector3.Dot(point - sight.Origin, sight.Direction));
    }

    /// <summary>The squad that the player most likely means: the one that was hit, or one near the hit.</summary>
    public EnglishSquad? GetSquadFromRaycast(RayHit hit, out bool isDirectHit)
    {
        isDirectHit = false;
        if (hit.Collider is null) return null;
        var target = hit.Object.Get<ISquadPickTarget>();
        var targetSquad = target?.squad;
        EnglishSquad? best = null;
        var bestScore = 0f;
        foreach (var candidate in squads)
        {
            if (candidate is not EnglishSquad { CanTakeOrders: true } squad) continue;
            var byHero = NearnessOf(hit.Point, squad.HeroAgent!.worldPosition);
            var score = byHero + (squad.navSpotController.NavSpot is { } spot ? NearnessOf(hit.Point, spot.Transform.Position) : 0);
            if (squad == targetSquad) score += 0.2f;
            if (squad.bounds.Grown(pickRoom).Contains(hit.Point)) score += 0.2f;
            if (score <= bestScore) continue;
            (best, bestScore) = (squad, score);
            isDirectHit = squad != selected && (byHero > 0 || squad == targetSquad && target!.countsAsDirectHit);
        }
        return best;
    }

    /// <summary>How near two points are: 1 for the same point, 0 from one unit on.</summary>
    static float NearnessOf(Vector3 a, Vector3 b) => Math.Max(0, 1 - Vector3.Distance(a, b));

    protected override void OnLateUpdate()
    {
        if (!isSelecting) return;
        if (end.resultReported) TimeManager.ClearTimeScale(this);    // nobody has to think any more, and the last coins have to come in
        if (selected is not { CanTakeOrders: true }) SelectSquad(null, playSound: false);
        else if (Time.RealNow - lastReminderTime > selectionSoundRepeatTime && !CinematicCamera.IsCinematicActive
            && !LevelPauser.Instance.paused)
        {
            AudioEventWrapper.PostEvent(selectionRepeatSoundEventId);
            lastReminderTime = Time.RealNow;
        }
    }

    void OnSelectionStateChanged(bool isActive)
    {
        lastReminderTime = never;
        if (!isActive)
        {
            TimeManager.ClearTimeScale(this);
            selectedRef.Target?.SetSelected(false, showEffect: false);
        }
        else if (!tutorialState.IsActive)
        {
            TimeManager.SetTimeScale(this, slowMotion);
            lastReminderTime = Time.RealNow;
        }
    }

    protected override void OnDisable() => TimeManager.ClearTimeScale(this);
}
