namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has, and what outlives them.</summary>
public static class AllScenes
{
    public static void Define()
    {
        Scenes.Define("Start", StartScene.Build);
        Scenes.Define(BattleScene.Name, BattleScene.Build);
    }

    /// <summary>What everything but the bare sky needs.</summary>
    public static void Serve()
    {
        Screen.Samples = 8;   // smooth edges make half of the picture
        InputMaps.Define();
        Scenes.Keep(new("Services") { new GameMaster(), new TimeManager() });
        Scenes.Keep(new("Pointer") { new PointerPicture() });
        Scenes.Keep(new("Ears") { new SoundListener(), new ClaimableAudioListener() });
    }
}
