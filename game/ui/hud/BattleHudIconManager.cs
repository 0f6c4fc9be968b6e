namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps a small face over each squad on the island.</summary>
public sealed class BattleHudIconManager : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    /// <summary>How high above its squad a face stands, at its drawn size.</summary>
    public const int IconOffsetFactor = 100;

    const float smallest = 0.9f, largest = 1.35f, growth = 1.5f;

    public BattleHudIconCell heroVitalityIconCell = null!;

    readonly ElementPool<BattleHudIconCell> cellPool = new();

    public static SceneObject Build()
    {
        var cell = BattleHudIconCell.Build();
        return new("Faces", Place.All()) { new BattleHudIconManager { heroVitalityIconCell = cell.Get<BattleHudIconCell>()! }, cell };
    }

    public void OnAwake(IslandUIManager manager)
    {
        cellPool.Init(heroVitalityIconCell);
        manager.GameplayManager.squadSpawner.onSquadSpawned += AddCell;
        manager.GameplayManager.battleShowInfoUI.zoomChanged += OnViewSliderChanged;
    }

    public void OnWipe(Island island) => cellPool.ReturnAll();

    public void AddCell(EnglishSquad squad) => cellPool.Get().Setup(squad);

    /// <summary>The nearer the view, the larger the faces.</summary>
    public void OnViewSliderChanged(float nearness)
    {
        var scale = Math.Clamp(nearness * growth, smallest, largest);
        foreach (var cell in cellPool.inUse)
        {
            cell.Transform.LocalScale = new(scale);
            cell.SetOffsetY(scale * IconOffsetFactor);
        }
    }
}
