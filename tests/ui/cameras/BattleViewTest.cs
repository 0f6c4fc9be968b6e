using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>The real program with a small island of two blocks and the view of a battle, 1280 × 720 pixels large.</summary>
public abstract class BattleViewTest : IDisposable
{
    protected readonly Play play;
    internal readonly LevelCamera camera;
    protected readonly IslandGameplayManager manager;
    protected readonly Island island;

    protected BattleViewTest()
    {
        Settings.Open(null);
        play = new("--size", "1280x720");
        Scenes.Define("Test", () => new SceneObject("Battle")
        {
            new GameSetup(), new IslandGameplayManager(), new IslandStateTree(), new LevelPauser(), new SquadSelector(), BattleView.Build(), Island(),
        });
        Scenes.Load("Test", alone: true);
        play.Frames(2);
        manager = IslandGameplayManager.Instance;
        camera = manager.levelCamera;
        island = manager.GetBelow<Island>()!;
        foreach (var part in manager.AllBelow<IslandGameplayManager.ISetupIsland>(inactive: true)) part.OnSetup(island);
        play.Frames();
    }

    static SceneObject Island()
    {
        var rock = new VoxelColliders();
        BoxCollider low = new() { Size = new(8, 1, 8), Centre = new(0, 0.5f, 0) }, high = new() { Size = new(3, 3, 3), Centre = new(-2, 1.5f, 2) };
        rock.colliders.AddRange([low, high]);
        var island = new Island { fog = new(), village = new(), size = new(8, 3, 8) };
        return new("Island") { island, island.fog, island.village, rock, low, high };
    }

    public void Dispose()
    {
        play.Dispose();
        GC.SuppressFinalize(this);
    }
}
