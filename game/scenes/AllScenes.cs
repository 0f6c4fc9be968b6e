namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has, and what it needs before the first of them.</summary>
public static class AllScenes
{
    public static void Define()
    {
        InputMaps.Define();
        Scenes.Keep(new("Services") { new GameMaster(), new TimeManager() });
        Scenes.Keep(new("Pointer") { new PointerPicture() });
        Scenes.Keep(new("Ears") { new SoundListener(), new ClaimableAudioListener() });
        Scenes.Define("Start", StartScene.Build);
        Scenes.Define(BattleScene.Name, BattleScene.Build);
    }
}
