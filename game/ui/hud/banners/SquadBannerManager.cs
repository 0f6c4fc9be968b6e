namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps a banner ready for each squad of the player's, and shows that of the chosen one.</summary>
public sealed class SquadBannerManager : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int usual = 6;

    public SquadSelectedBanner squadBannerReference = null!;

    readonly Dictionary<EnglishSquad, SquadSelectedBanner> banners = [];
    readonly ElementPool<SquadSelectedBanner> bannerPool = new();
    IslandUIManager uiManager = null!;
    SquadSelectedBanner? selectedBanner;

    public void OnAwake(IslandUIManager manager)
    {
        uiManager = manager;
        manager.GameplayManager.squadSelector.onSquadSelectionChanged += OnSelectionChanged;
        manager.GameplayManager.squadSpawner.onSquadSpawned += AddBanner;
        bannerPool.Init(squadBannerReference);
        bannerPool.Reserve(usual);
    }

    public void OnWipe(Island island)
    {
        bannerPool.ReturnAll();
        banners.Clear();
        selectedBanner = null;
    }

    void AddBanner(EnglishSquad squad)
    {
        var banner = bannerPool.Get();
        banner.Setup(uiManager, squad);
        banners.Add(squad, banner);
    }

    void OnSelectionChanged(EnglishSquad? squad)
    {
        selectedBanner?.Deselect();
        if (squad is not null && !banners.ContainsKey(squad)) AddBanner(squad);
        selectedBanner = squad is null ? null : banners[squad];
        selectedBanner?.Select();
    }
}
