namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps a banner ready for each squad of the player's, and shows that of the chosen one.</summary>
public sealed class SquadBannerManager : IslandUIBase
{
    const int usual = 6;

    public SquadSelectedBanner squadBannerReference = null!;

    readonly Dictionary<EnglishSquad, SquadSelectedBanner> banners = [];
    readonly ElementPool<SquadSelectedBanner> bannerPool = new();
    SquadSelectedBanner? selectedBanner;

    public override void OnAwake(IslandUIManager manager)
    {
        base.OnAwake(manager);
        gameplayManager.squadSelector.onSquadSelectionChanged += OnSelectionChanged;
        gameplayManager.squadSpawner.onSquadSpawned += AddBanner;
        bannerPool.Init(squadBannerReference);
        bannerPool.Reserve(usual);
    }

    public override void OnWipe(Island island)
    {
        base.OnWipe(island);
        bannerPool.ReturnAll();
        banners.Clear();
        selectedBanner = null;
    }

    void AddBanner(EnglishSquad squad)
    {
        if (banners.ContainsKey(squad)) return;    // the squad was chosen before all of it had come
        var banner = bannerPool.Get();
        banner.Setup(manager, squad);
        banners.Add(squad, banner);
    }

    void OnSelectionChanged(EnglishSquad? squad)
    {
        selectedBanner?.Deselect();
        if (squad is not null) AddBanner(squad);
        selectedBanner = squad is null ? null : banners[squad];
        selectedBanner?.Select();
        if (banners.Count > 1) selectedBanner?.HintAtRefill();
    }
}
