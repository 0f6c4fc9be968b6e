namespace Varnhold.Skerrywar;

/// <summary>Pauses the battle for the player. The game and its view then stand still; menus go on.</summary>
public sealed class LevelPauser : Singleton<LevelPauser>, IslandGameplayManager.IAwake,
    IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    public event Action<bool>? pausedChanged;

    IslandGameplayManager? manager;
    int changedInFrame = -1;

    public bool paused { get; private set; }

    /// <summary>Whether only the player pauses, as it suits films and long trials: <c>./play noautopause</c>.</summary>
    public static bool neverByItself => CommandLine.Has("noautopause");

    public void OnAwake(IslandGameplayManager manager)
    {
        this.manager = manager;
        if (neverByItself) Log.Info("Disabling auto-pause behaviour");
    }

    public void OnSetup(Island island) => Release();

    public void OnWipe(Island island) => Release();

    /// <summary>Ends a pause, whatever was pressed in this frame.</summary>
    public void Release() => Set(false);

    /// <summary>Whether the pause has changed in this frame. A key and a button that mean the same must not undo each other.</summary>
    public bool hasJustChanged => changedInFrame == Time.Frame;

    public void SetPaused(bool value)
    {
        if (!hasJustChanged) Set(value);
    }

    public void SetPausedWithSound(bool value, bool withSound)
    {
        PlayPauseFeedback(value, withSound);
        SetPaused(value);
    }

    public void PlayPauseFeedback(bool value, bool withSound)
    {
        if (withSound) AudioEventWrapper.PostEvent(value ? "UI/InGame/Pause" : "UI/InGame/Resume");
    }

    void Set(bool value)
    {
        if (paused == value) return;
        paused = value;
        changedInFrame = Time.Frame;
        if (paused)
        {
            TimeManager.SetTimeScale(this, 0);
            manager?.islandStateTree.pauseState.Activate();
            pausedChanged?.Invoke(true);
        }
        else
        {
            pausedChanged?.Invoke(false);
            manager?.islandStateTree.pauseState.Deactivate();
            TimeManager.ClearTimeScale(this);
        }
        if (manager?.currentIsland.Target is not { } island) return;
        foreach (var house in island.village.houses) house.MuteFireAudio(paused);
    }
}
