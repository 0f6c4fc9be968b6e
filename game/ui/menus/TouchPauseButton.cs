namespace Varnhold.Skerrywar.UI;

/// <summary>Pauses the battle for players who have no keys.</summary>
public sealed class TouchPauseButton : Component, IGameSetup
{
    public static SceneObject Build()
    {
        var button = new TouchPauseButton();
        var disc = Controls.Disc("Pause", Place.At(48, 40, 104, 104), "pause", button.HandlePauseButton).WithoutFocus();
        disc.Add(button);
        return disc;
    }

    public void OnGameAwake()
    {
        UserSettings.onUpdated += Refresh;
        Refresh(Profile.settings);
    }

    protected override void OnDestroy() => UserSettings.onUpdated -= Refresh;

    void Refresh(UserSettings settings) =>
        Object.Active = PlatformInfo.IsPlatform(EPlatform.Touchscreen) || settings.cursorBehaviour == UserSettings.CursorBehaviour.Touch;

    public void HandlePauseButton() => GetAbove<IslandGameplayManager>()!.Get<PauseKeys>()!.Pause();
}
