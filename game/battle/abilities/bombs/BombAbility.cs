namespace Varnhold.Skerrywar;

/// <summary>Lets the hero throw something at a spot that bursts there.</summary>
public sealed class BombAbility : NavSpotTargetableAbility
{
    /// <summary>Strength of the ability at one level.</summary>
    /// <param name="throwAudio">Heard instead of the usual throw.</param>
    public readonly record struct Settings(ExplosionDef explosion, int charges, AudioEventReference? throwAudio = null);

    /// <summary>How far a throw may miss its target.</summary>
    public float targetError = 0.2f;

    public BombProjectile projectilePrefab = null!;

    /// <summary>The settings by the level of the ability.</summary>
    public Settings[] settingsAtLevel = new Settings[3];

    Settings currentSettings;
    ThrowComponent thrower = null!;
    BombProjectile? thrown;

    protected override bool IsOnItsWay => IsActive || thrown is { flyingState.isActive: true };

    protected override void Initialise()
    {
        base.Initialise();
        thrower = squad.HeroAgent!.Get<ThrowComponent>()!;
        activeState.AddUpdate(ThrowSoon);
        currentSettings = settingsAtLevel[level];
        SetCharges(currentSettings.charges);
        SetReach(currentSettings.explosion.damageRadius);
    }

    protected override void ApplyToTarget(NavSpot from, NavSpot to)
    {
        var (hero, throws) = (thrower.GetAgent()!, (BallisticTargeter)targeter);
        var target = to.navPos;
        target.worldPosition += Chance.Main.InUnitSphere() * targetError;
        var bomb = thrown = projectilePrefab.Spawn<BombProjectile>();
        bomb.Launch(target, throws.GetSolver(), throws.GetProjectileGravity(), hero, currentSettings.explosion);
        thrower.Hold(bomb, target.worldPosition, currentSettings.throwAudio);
        thrower.ThrowFinished += OnThrowFinished;
    }

    /// <summary>Makes the hero throw before he does anything else, once he is on his feet.</summary>
    void ThrowSoon()
    {
        if (thrower is not { isHolding: true, throwingState.isActive: false }) return;
        if (squad.HeroAgent is { brain: { brainState.isActive: true } brain }) thrower.MaybeAct(brain);
    }

    void OnThrowFinished()
    {
        thrower.ThrowFinished -= OnThrowFinished;
        Finish();
    }
}
