namespace Varnhold.Skerrywar;

/// <summary>The hero throws something at a spot that bursts there.</summary>
public sealed class BombAbility : NavSpotTargetableAbility
{
    /// <summary>What one level is worth.</summary>
    /// <param name="throwAudio">Heard instead of the usual throw.</param>
    public readonly record struct Settings(ExplosionDef explosion, int charges, AudioEventReference? throwAudio = null);

    /// <summary>How far astray a throw may go.</summary>
    public float targetError = 0.2f;

    public BombProjectile projectilePrefab = null!;

    /// <summary>By the level of the ability.</summary>
    public Settings[] settingsAtLevel = new Settings[3];

    Settings currentSettings;
    ThrowComponent thrower = null!;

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
        var bomb = projectilePrefab.Spawn<BombProjectile>();
        bomb.Launch(target, throws.GetSolver(), throws.GetProjectileGravity(), hero, currentSettings.explosion);
        thrower.Hold(bomb, target.worldPosition, currentSettings.throwAudio);
        thrower.ThrowFinished += OnThrowFinished;
    }

    /// <summary>Whatever he is doing, he throws first; but he has to be on his feet.</summary>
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
