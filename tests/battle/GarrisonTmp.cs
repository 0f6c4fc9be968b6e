using Varnhold.Skerrywar;
namespace Tests.Game;
public sealed class GarrisonTmp
{
    [Theory]
    [InlineData(0, 7)]
    [InlineData(0, 21)]
    [InlineData(1, 8)]
    [InlineData(2, 9)]
    [InlineData(3, 10)]
    public void Look(int level, int seed)
    {
        Settings.Open(null);
        Settings.Set(StartScene.lastLevel, level - 1);
        Chance.Main.Seed(seed);
        using var play = new Play("--size", "160x90");
        play.Until(() => Scenes.First<Opening>() is { isOver: true }, seconds: 120, frame: 0.2);
        Screen.SetSize(1600, 900);
        play.Frames(2);
        play.Save($"garrison/{level}-{seed}");
    }
}
