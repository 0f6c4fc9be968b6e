using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>An island whose view goes wherever a picture wants it.</summary>
public abstract class IslandPictures : IDisposable
{
    protected readonly Play play = Play.OnIsland(2);
    protected readonly LevelCamera camera = LevelCamera.Instance;
    protected readonly Island island = IslandGameplayManager.Instance.currentIsland.Target!;
    protected readonly List<NavSpot> spots;

    protected IslandPictures(int width, int height, int samples)
    {
        Screen.SetSize(width, height);
        Screen.Samples = samples;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.squadSelectPullFactor = 0;
        spots = island.navSpotter.spots;
    }

    public void Dispose()
    {
        Screen.Samples = 0;
        play.Dispose();
    }
}
