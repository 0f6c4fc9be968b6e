namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has.</summary>
public static class AllScenes
{
    public static void Define()
    {
        InputMaps.Define();
        Scenes.Define("Start", StartScene.Build);
        Scenes.Define(BattleScene.Name, BattleScene.Build);
    }
}
