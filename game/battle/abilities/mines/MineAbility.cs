namespace Varnhold.Skerrywar;

/// <summary>The hero walks to a spot and buries a mine there.</summary>
public sealed class MineAbility : NavSpotTargetableAbility
{
    /// <summary>What a level of the ability is worth.</summary>
    /// <param name="detectionRadius">How near an enemy has to come.</param>
    public readonly record struct Settings(ExplosionDef explosion, int charges = 1, float detectionRadius = 0.55f);

    public Settings[] settingsAtLevel = [];
    public ProximityMine minePrefab = null!;
    public AudioEventReference placeAudio = "Sfx/Mine/Place";

    Settings currentSettings;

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
