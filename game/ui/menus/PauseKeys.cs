namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Lets keys and the gamepad's button pause a battle, and shows the pause menu meanwhile. A battle also pauses by itself when the gamepad
/// is lost, the window is minimised or the device has slept.
/// </summary>
public sealed class PauseKeys : Component, IslandGameplayManager.IAwake
{
    static readonly InputActionReference pauseAction = "Pause", leaveMenu = "UICancel";

    IslandGameplayManager manager = null!;

    public void OnAwake(IslandGameplayManager manager)
    {
        this.manager = manager;
        manager.levelPauser.pausedChanged += Show;
        if (LevelPauser.neverByItself) return;
        InputHelpers.AddJoystickDisconnectedListener(Pause);
        Screen.Minimised += Pause;
        SleepWatch.Woken += Pause;
    }

    protected override void OnDestroy()
    {
        InputHelpers.RemoveJoystickDisconnectedListener(Pause);
        Screen.Minimised -= Pause;
        SleepWatch.Woken -= Pause;
        if (PauseUIManager.hasInstance && PauseUIManager.instance.isOpen) PauseUIManager.instance.CloseMenu();
    }

    /// <summary>Whether a battle is seen that is not decided yet, with no other menu over it.</summary>
    bool CanPause => manager.islandStateTree.playState.IsActive && !manager.endOfLevel.resultReported
        && !FogVeil.Instance.isClosed && !UIManager.takesInput;

    protected override void OnUpdate()
    {
        // The menu has already used the same key press, or the battle stays paused until the fog lies over it
        if (manager.levelPauser.hasJustChanged || manager.levelLeaver.isBusy) return;
        var player = InputPlayer.Get(0);
        if (!player[pauseAction.id].Pressed) return;
        if (!manager.levelPauser.paused) Pause();
        // A key that also leaves menus first closes those over the pause
        else if (!player[leaveMenu.id].Pressed
            && UIManager.Instance.topAcceptsInput) manager.levelPauser.SetPausedWithSound(false, withSound: true);
    }

    public void Pause()
    {
        if (CanPause) manager.levelPauser.SetPausedWithSound(true, withSound: true);
    }

    static void Show(bool paused)
    {
        var menu = PauseUIManager.instance;
        if (paused) menu.OpenMenu();
        else if (menu.isOpen) menu.CloseMenu();
    }
}
