namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has.</summary>
public static class AllScenes
{
    public static void Define()
    {
        Scenes.Define(StartScene.Name, StartScene.Build);
        Scenes.Define(BattleScene.Name, BattleScene.Build);
    }
}
