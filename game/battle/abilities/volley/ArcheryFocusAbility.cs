namespace Varnhold.Skerrywar;

/// <summary>Lets all archers of the squad shoot at one spot. Their arrows come down in a grid, row by row from near to far.</summary>
public sealed class ArcheryFocusAbility : NavSpotTargetableAbility, IThreat
{
    /// <summary>Enemies this near to the middle of the grid look out for arrows.</summary>
    const float threatRadius = 1;

    /// <summary>Seconds of warning before the first arrows come down, and that the effect lasts after the last shot.</summary>
    const float warning = 0.2f, aftermath = 1;

    /// <summary>Radius around an arrow in the ground in which it hurts a few people, the nearest most.</summary>
    const float splashRadius = 0.5f;
    const int mostSplashed = 4;

    const string hitSounds = "Stun";

    /// <summary>The settings by the level of the ability.</summary>
    public ArcheryFocusComponent.Settings[] levelSettings = new ArcheryFocusComponent.Settings[3];

    /// <summary>The archers who still shoot, from left to right.</summary>
    readonly List<ArcheryFocusComponent> focusComponents = new(8);

    ArcheryFocusComponent.Settings currentSettings;
    AudioEventReference startAudio = AudioEventReference.none, stopAudio = AudioEventReference.none;
    Vector3 aimCentre;
    float threatStart, threatLinger;

    protected override bool IsOnItsWay => IsActive || activeState.timeInactive < threatLinger - aftermath;

    public override bool IsUnavailable => base.IsUnavailable || !HasArchers;

    /// <summary>Whether anybody can shoot. After a rest, soldiers come out of the house one by one.</summary>
    bool HasArchers => squad.activeAgents.Exists(static soldier => soldier.brain is Archery { brainState.isActive: true });

    protected override void Initialise()
    {
        base.Initialise();
        currentSettings = levelSettings[level];
        if (squad.hero?.voice is { } voice)
            (startAudio, stopAudio) = (voice.archeryFocusStartAudioId.ClampedAt(level), voice.archeryFocusStopAudioId.ClampedAt(level));
        activeState.AddUpdate(UpdateFocus);
    }

    public override string GetNotificationTerm() =>
        HasArchers || IsBlockedByOtherAbility ? base.GetNotificationTerm() : "UPGRADES/COMMON/TOOLTIPS/VOLLEY_TOO_FEW";

    protected override void ApplyToTarget(NavSpot from, NavSpot to)
    {
        aimCentre = to.navPos.worldPosition;
        var (middle, ammo) = (squad.bounds.Centre, currentSettings.ammo);
        var way = aimCentre - middle;
        var flightTime = currentSettings.trajectoryCalculator.ImpactTime(way);
        (threatStart, threatLinger) = (flightTime - warning, flightTime + aftermath);

        var forward = way.Flatten().Normalised();
        var right = new Vector3(forward.Z, 0, -forward.X);
        focusComponents.Clear();
        foreach (var archer in squad.GetCoordinator<ArcherSquadCoordinator>().TrackedArchers)
            if (archer.brainState.isActive) focusComponents.Add(ArcheryFocusComponent.Of(archer));
        if (focusComponents.Count == 0 || ammo < 1) return;
        focusComponents.Sort((a, b) => Vector3.Dot(right, a.Transform.Position).CompareTo(Vector3.Dot(right, b.Transform.Position)));

        var (row, column) = (forward * Spacing(ammo), right * Spacing(focusComponents.Count));
        var corner = aimCentre - row * ((ammo - 1) / 2f) - column * ((focusComponents.Count - 1) / 2f);
        for (var i = 0; i < focusComponents.Count; i++) focusComponents[i].StartFocusFire(this, currentSettings, corner + column * i, row);
        AudioEventWrapper.PostEvent(startAudio, squad.standard!);
    }

    /// <summary>Distance between two arrows on the ground. It is smaller for many arrows, though these cover more ground.</summary>
    static float Spacing(int count) => 0.05f + 0.75f / count;

    void UpdateFocus()
    {
        if (activeState.timeActive > threatStart)
            foreach (var enemy in AgentQueries.AgentsInRadius(aimCentre, threatRadius, squad.faction.enemy)) enemy.worry.Consider(this);
        focusComponents.RemoveAll(static archer => !archer.IsAlive() || !archer.focusFireState.isActive);
        if (focusComponents.Count > 0) return;
        AudioEventWrapper.PostEvent(stopAudio, squad.standard!);
        Finish();
    }

    /// <summary>Makes an arrow one of a volley.</summary>
    public void EnhanceArrow(Arrow arrow)
    {
        arrow.Strengthen(currentSettings.attackSettings);
        arrow.onGroundHit = OnFocusArrowHit;
    }

    void OnFocusArrowHit(Arrow arrow)
    {
        if (IsDestroyed) return;
        var (point, blow) = (arrow.Transform.Position, currentSettings.attackSettings);
        DustParticles.Emit(point, Vector3.UnitY);
        var victims = ListPool<Agent>.Get();
        // copied, because others may ask for agents when somebody is hit
        victims.AddRange(AgentQueries.AgentsInRadiusSorted(point, splashRadius, faction: null));
        for (var i = 0; i < Math.Min(victims.Count, mostSplashed); i++)
        {
            var victim = victims[i];
            blow.damage *= 0.3f;
            var attack = new Attack(blow, arrow.damageMultiplier, victim.worldPosition - point,
                Maths.MoveTowards(victim.GetCentre(), point, victim.Radius / 2), this, squad, hitSounds, effect: null);
            if (victim.faction == squad.faction)
            {
                attack.damage = 0;
                attack.stun *= 0.2f;
                attack.knockback *= 0.3f;
            }
            victim.DealDamage(attack);
            blow.stun *= 0.7f;
            blow.knockback *= 0.5f;
        }
        ListPool<Agent>.Release(victims);
    }

    // What threatened enemies ask

    public Vector3 GetPos(Agent threatened) => squad.bounds.Centre;

    public Vector3 GetThreatDir(Agent threatened) => (squad.bounds.Centre - threatened.worldPosition).Normalised() + Vector3.UnitY;

    public float GetThreatDistance(Agent threatened) => Vector3.DistanceSquared(squad.bounds.Centre, threatened.worldPosition);

    public bool GetTreatValid(Agent threatened) =>
        activeState.timeInactive < threatLinger && Vector3.Distance(threatened.worldPosition, aimCentre) < threatRadius;
}
