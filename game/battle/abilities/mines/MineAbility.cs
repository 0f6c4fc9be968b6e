namespace Varnhold.Skerrywar;

/// <summary>Lets the hero walk to a spot and bury a mine there.</summary>
public sealed class MineAbility : NavSpotTargetableAbility
{
    /// <summary>Strength of the mine at one level of the ability.</summary>
    /// <param name="detectionRadius">How near an enemy has to come to set the mine off.</param>
    public readonly record struct Settings(ExplosionDef explosion, int charges = 1, float detectionRadius = 0.55f);

    public Settings[] settingsAtLevel = [];
    public ProximityMine minePrefab = null!;
    public AudioEventReference placeAudio = "Sfx/Mine/Place";

    Settings currentSettings;

    public override bool IsUnavailable => base.IsUnavailable || squad.HeroAgent is not { aliveAndGrounded.isActive: true };

    protected override void Initialise()
    {
        base.Initialise();
        currentSettings = settingsAtLevel[level];
        SetCharges(currentSettings.charges);
    }

    protected override void ApplyToTarget(NavSpot from, NavSpot to)
    {
        var hero = squad.HeroAgent!;
        var mine = minePrefab.Spawn<ProximityMine>(hero.Object);
        mine.Arm(hero, currentSettings.explosion, currentSettings.detectionRadius);
        hero.Get<MineLayerComponent>()!.BeginLaying(mine, to, Finish, placeAudio);
    }
}
