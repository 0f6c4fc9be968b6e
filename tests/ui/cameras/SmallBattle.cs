using Varnhold.Skerrywar;
using Varnhold.Skerrywar.CoinDispensing;

namespace Tests.UI;

/// <summary>The view of a battle on an island of two blocks, which are low and wide, and high behind it on the left.</summary>
static class SmallBattle
{
    public static SceneObject Build()
    {
        var rock = new VoxelColliders();
        BoxCollider low = new() { Size = new(8, 1, 8), Centre = new(0, 0.5f, 0) },
            high = new() { Size = new(3, 3, 3), Centre = new(-2, 1.5f, 2) };
        rock.colliders.AddRange([low, high]);
        var island = new Island { fog = new(), village = new(), size = new(8, 3, 8), levelNode = new() };
        return new("Battle")
        {
            new GameSetup(), new Qel.Input.InputHelpers(), new IslandGameplayManager(), new LevelPauser(),
            new LevelLeaver(), new EndOfLevel(), new SquadSpawner(),
            new SquadSelector(),
            new CoinDispenser { goldCoinPrefab = Coins.Given("gold-coin"), checkpointTokenPrefab = Coins.Given("checkpoint-token") },
            BattleView.Build(), BattleScene.States(new("Ambience")),
            new SceneObject("Island") { island, island.fog, island.village, rock, low, high },
        };
    }

    /// <summary>Lets the battle begin.</summary>
    public static IslandGameplayManager Begin()
    {
        var manager = IslandGameplayManager.Instance;
        foreach (var part in manager.AllBelow<IslandGameplayManager.ISetupIsland>(inactive: true))
            part.OnSetup(manager.GetBelow<Island>()!);
        return manager;
    }
}
