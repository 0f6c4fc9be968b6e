namespace Varnhold.Skerrywar;

/// <summary>Leads on from an island some time after its battle. Stands on the state for the end of a level.</summary>
public sealed class WayOn : Component
{
    const float seconds = 4;

    protected override void OnEnable() => StartRoutine(Leave());

    static IEnumerator Leave()
    {
        yield return Wait.RealSeconds(seconds);
        IslandGameplayManager.Instance.levelLeaver.ContinueAfterLevel();
    }
}
