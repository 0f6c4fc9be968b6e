using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>All menus that live for the whole run. A new screen is one more line here.</summary>
static class Interface
{
    const int overTheBattle = 100;

    public static SceneObject Build()
    {
        var safeZone = new RectTransform().Fill();
        var manager = new UIManager
        {
            xboxPadIcons = PadIcons.Xbox, playstationPadIcons = PadIcons.PlayStation, switchPadIcons = PadIcons.Switch,
        };
        return new("Interface", new RectTransform())
        {
            new Canvas { SortingOrder = overTheBattle }, new CanvasScaler(), manager, new RedPointSystem(),
            new PlatformCanvasScaler { safeZoneScaler = safeZone, tallWidth = TallPlace.width }, new LineSizeManager(),
            new SceneObject("Screens", safeZone)
            {
                new ReadingDirection(),
                new SceneObject("Menus", Place.All())
                {
                    CampaignMapUI.Build(),
                    CampaignMapOptions.Build(),
                    TitleMenu.Build(),
                    PauseUIManager.Build(),
                    SettingsMenu.Build(),
                    CreditsUI.Build(),
                    BattleNewEnemyUIMenu.Build(),
                    NewHeroGetUIContainer.Build(),
                    FindBoxContainer.Build(),
                    SuperUpgradeMenuShopContainer.Build(),
                    ShopDrawCardUIMenu.Build(),
                    ShopRechargeDiamondsUIMenu.Build(),
                    PhysicalAdCanvas.Build(),
                    HandBookUI.Build(),
                    ItemObtainUI.Build(),
                    RewardManagerUIMenu.Build(),
                    TrialStore.Build(),
                    NewsMenu.Build(),
                    WarTokenUIMenu.Build(),
                    ChapterContainerUIMenu.Build(),
                    NextChapterUIContainer.Build(),
                    SignInUIContainer.Build(),
                    ReviewUI.Build(),
                    SuperUpgradeMenu.Build(),
                    ChangeJobUIMenu.Build(),
                    MetaInventoryMenu.Build(),
                    CampaignMapOnHookContainer.Build(),
                    VoyageStartMenu.Build(),
                    VoyageTrainingMenu.Build(),
                    VoyageEndMenu.Build(),
                },
                TopCommonResource.Build(manager),
                BackButton(manager),    // above the purses, which reach it on a tall screen if they are very full
                HeroIconPoolManager.Build(),
                BaseItemManager.Build(),

                // Messages are seen over all open menus
                new SceneObject("Messages", Place.All())
                {
                    MessageBoxManagerUIMenu.Build(),
                    ModalOverlayPool.Build(),
                    TipManager.Build(),
                    TipsManagerUIMenu.Build(),
                    FirstWords.Build(),
                    ConnectionSign.Build(),
                    LoadingScreen.Build(),
                    DebugDisplay.Build(),
                    InsideMenu.Build(),
                    ClickEffectManager.Build(),
                },
            },
            IPhoneScreenGuide.Build(),
        };
    }

    /// <summary>The back button, which stands at the same place in all menus.</summary>
    static SceneObject BackButton(UIManager manager)
    {
        var back = new UICommonBackButton { manager = manager };
        var disc = Controls.Disc("Back", Place.At(48, 40, 104, 104), "arrow", back.HandleClick).WithoutFocus();
        disc.Add(back);
        disc.Add(new UIVisibilityScaleFade());
        disc.Add(new CanvasGroup());
        return disc;
    }
}
