namespace Varnhold.Skerrywar;

/// <summary>
/// Decides when the spearmen of a squad lower their spears, and when they raise them again: by how near the enemy is to the squad's spot.
/// </summary>
public sealed class SpearSquadCoordinator : SquadCoordinatorAgentTracker<Spear>
{
    /// <summary>
    /// Distances of the nearest enemy from the spot at which the spears go down, and up again. Between the two, they stay as they are.
    /// </summary>
    const float loweringDistance = 8, raisingDistance = 9;

    /// <summary>How far the hero stands behind lowered spears, and among his people otherwise, in radii of a soldier.</summary>
    const float behindSpears = 4, amongPeople = 0.5f;

    public AudioEventReference spearsDownSound = "Sfx/English/Spear/SpearsDown", spearsUpSound = "Sfx/English/Spear/SpearsUp";

    /// <summary>Whether the squad holds a spot, or is on its way to one.</summary>
    bool atSpot = true;

    bool spearsDownSoundPlayed;

    /// <summary>Direction from the spot to the nearest enemy.</summary>
    public Vector3 direction { get; private set; } = Vector3.UnitZ;
    public float foeDistance { get; private set; } = TriFlow.TriFlowField.MaxDistance;

    public AgentState squadState { get; private set; } = null!;
    public AgentState spearsUpState { get; private set; } = null!;
    public AgentState spearsDownState { get; private set; } = null!;

    public bool anySpearDown
    {
        get
        {
            foreach (var spear in tracked)
                if (spear.spearsDownState.isActive) return true;
            return false;
        }
    }

    public override void Init(Squad squad)
    {
        base.Init(squad);
        playerSquad?.HeroAgent?.Get<Swordsman>()?.SetSpearCoordinator(this);
        squadState = new("SpearSquad", squad.rootState, active: true);
        spearsDownState = new("SpearsDown", squadState, exclusive: true);
        spearsUpState = new("SpearsUp", squadState, active: true, exclusive: true);
        squadState.onVacant += () => spearsUpState.Activate();
        squad.rootState.onEnter += () => squadState.Activate();

        spearsDownState.onEnter += SampleFoe;
        spearsDownState.onActiveChanged += OnSpearsDownChanged;
        spearsDownState.AddUpdate(SpearsDownUpdate);
        spearsUpState.AddUpdate(SpearsUpUpdate);
        spearsUpState.onEnter += PlaySpearsUpSound;

        if (playerSquad is not { } player) return;
        atSpot = player.patherSquad.target is NavSpot;
        player.patherSquad.targetChanged += OnPathTargetChanged;
    }

    void SampleFoe()
    {
        foeDistance = TriFlow.TriFlowField.MaxDistance;
        if (playerSquad?.patherSquad.target is not { navPos.isValid: true } post || squad!.faction.enemy.FlowField is not { } flow) return;
        var (distance, way, data) = (0f, Vector3.Zero, TriFlow.Data.empty);
        flow.Sample(post.navPos, ref distance, ref way, ref data);
        foeDistance = distance;
        if (way.LengthSquared() > 0) direction = way.Normalised();
    }

    void SpearsDownUpdate()
    {
        SampleFoe();
        if (foeDistance > raisingDistance) spearsUpState.Activate();
    }

    void SpearsUpUpdate()
    {
        if (!atSpot || playerSquad?.patherSquad.target is not { navPos.isValid: true } post) return;
        foeDistance = squad!.faction.enemy.FlowField?.GetDistance(post.navPos) ?? TriFlow.TriFlowField.MaxDistance;
        if (foeDistance < loweringDistance) spearsDownState.Activate();
    }

    void OnSpearsDownChanged(bool isDown)
    {
        if (playerSquad is { } player) player.formationOffset = isDown ? behindSpears : amongPeople;
        foreach (var spear in tracked) spear.OnSquadSpearsDown(isDown);
    }

    void OnPathTargetChanged(IPathTarget? target)
    {
        PlaySpearsUpSound();
        atSpot = target is NavSpot;
    }

    /// <summary>Plays the sound once for the whole squad.</summary>
    public void PlaySpearsDownSound()
    {
        if (spearsDownSoundPlayed) return;
        spearsDownSoundPlayed = true;
        Say(playerSquad?.hero?.voice?.spearsDownSound ?? spearsDownSound);
    }

    void PlaySpearsUpSound()
    {
        if (anySpearDown) Say(playerSquad?.hero?.voice?.spearsUpSound ?? spearsUpSound);
        spearsDownSoundPlayed = false;
    }

    void Say(AudioEventReference sound)
    {
        if (playerSquad?.HeroAgent is { } hero) FightSounds.PlayCombatEvent(sound, hero);
    }

    protected override void OnDestroy()
    {
        if (playerSquad?.patherSquad.Alive() is { } pather) pather.targetChanged -= OnPathTargetChanged;
        base.OnDestroy();
    }
}
