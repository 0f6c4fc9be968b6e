using Varnhold.Skerrywar.Flag;

namespace Varnhold.Skerrywar;

/// <summary>When a hero falls, time holds its breath for a moment, and his flag goes down with him.</summary>
public sealed class HeroFall : Component, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    /// <summary>Length of the moment, in real seconds, and how fast time runs meanwhile.</summary>
    const float breath = 1.4f, pace = 0.3f;

    static readonly AudioEventReference sound = "UI/InGame/HeroDie";

    public void OnAwake(IslandGameplayManager manager) => manager.squadSpawner.onSquadSpawned += squad =>
    {
        if (squad.HeroAgent is { } hero) hero.dead.onEnter += () => Show(hero);
    };

    void Show(Agent hero)
    {
        AudioEventWrapper.PostEvent(sound, this);
        hero.GetBelow<FlagPole>(inactive: true)?.Fall();
        StopRoutines();
        StartRoutine(HoldBreath());
    }

    IEnumerator HoldBreath()
    {
        TimeManager.SetTimeScale(this, pace);
        yield return Wait.RealSeconds(breath);
        TimeManager.ClearTimeScale(this);
    }

    public void OnWipe(Island island)
    {
        StopRoutines();
        TimeManager.ClearTimeScale(this);
    }
}
