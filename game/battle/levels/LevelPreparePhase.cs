namespace Varnhold.Skerrywar;

/// <summary>Lets the fight begin a moment after the squads have come ashore. It stands on the state for that moment.</summary>
public sealed class LevelPreparePhase : Component, IslandGameplayManager.IAwake
{
    const float delay = 0.1f;

    IslandGameplayManager manager = null!;
    double startTime = double.MinValue;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    protected override void OnEnable() => startTime = Time.Now + delay;

    protected override void OnUpdate()
    {
        if (Time.Now >= startTime) manager.EnterBattleState();
    }
}
