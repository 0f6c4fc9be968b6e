namespace Varnhold.Skerrywar.UI;

/// <summary>Decides whether the pause button is seen: the first island does without it, unless the player has no keys.</summary>
public sealed class TouchPauseButton : Component, IGameSetup, IslandGameplayManager.ISetupIsland
{
    bool isFirstIsland;

    public void OnGameAwake() => UserSettings.onUpdated += Refresh;

    protected override void OnDestroy() => UserSettings.onUpdated -= Refresh;

    public void OnSetup(Island island)
    {
        isFirstIsland = island.levelNode.levelState.StoryID == 1;
        Refresh(Profile.settings);
    }

    void Refresh(UserSettings settings) =>
        Object.Active = !isFirstIsland || PlatformInfo.IsPlatform(EPlatform.Touchscreen)
            || settings.cursorBehaviour == UserSettings.CursorBehaviour.Touch || Controllers.Mouse.IsFinger;
}
