namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has.</summary>
public static class AllScenes
{
    /// <summary>Whether somebody plays. Without a player, the title goes on to the first island by itself.</summary>
    public static bool hasPlayer { get; set; } = true;

    /// <summary>A voyage to be opened in place of the player's own campaign.</summary>
    public static VoyageOrder? voyage { get; set; }

    public static void Define()
    {
        Scenes.Define(StartScene.Name, StartScene.Build);
        Scenes.Define(IslandGameplayManager.sceneName, BattleScene.Build);
        IslandGenerationSetting.ReadWords();
    }
}
