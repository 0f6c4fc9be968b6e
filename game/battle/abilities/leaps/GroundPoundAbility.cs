namespace Varnhold.Skerrywar;

/// <summary>Lets the hero leap towards a spot and strike the ground, so that all around him fall.</summary>
public sealed class GroundPoundAbility : NavSpotTargetableAbility
{
    /// <summary>The settings by the level of the ability. The sounds are the hero's own.</summary>
    public GroundPoundComponent.Settings[] levelSettings = new GroundPoundComponent.Settings[2];

    /// <summary>Share of the way to the spot after which the hero comes down.</summary>
    public float distanceLerp = 0.65f;

    GroundPoundComponent.Settings currentSettings;
    GroundPoundComponent component = null!;

    public override bool IsUnavailable => base.IsUnavailable || squad.HeroAgent is not { aliveAndGrounded.isActive: true };

    protected override void Initialise()
    {
        base.Initialise();
        currentSettings = levelSettings[level] with { jumpSolver = Get<IProjectileSolver>()! };
        if (squad.hero?.voice is { } voice)
        {
            currentSettings.launchAudio = voice.warhammerJumpSounds.ClampedAt(level);
            currentSettings.landAudio = voice.warhammerLandSounds.ClampedAt(level);
        }
        component = squad.HeroAgent!.GetOrAddComponent<GroundPoundComponent>();
        component.finished += Finish;
        SetReach(currentSettings.explosionDefinition.knockbackRadius);
    }

    protected override void ApplyToTarget(NavSpot from, NavSpot to) => component.StartPound(currentSettings, PlaceOfEffect(from, to));

    protected override NavPos PlaceOfEffect(NavSpot from, NavSpot to) => new(from.navPos.mesh!,
        Maths.Lerp(from.Transform.Position, to.Transform.Position, distanceLerp), isWorldPoint: true, heightWeight: 1);
}
