using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>All menus that live for the whole run. A new screen is one more line here.</summary>
static class Interface
{
    const int overTheBattle = 100;

    public static SceneObject Build()
    {
        var safeZone = new RectTransform().Fill();
        return new("Interface", new RectTransform())
        {
            new Canvas { SortingOrder = overTheBattle }, new CanvasScaler(), new PlatformCanvasScaler { safeZoneScaler = safeZone }, new UIManager(),
            new SceneObject("Screens", safeZone)
            {
                new ReadingDirection(),
                TitleMenu.Build(),
                PauseUIManager.Build(),
                SettingsMenu.Build(),
                MessageBoxManagerUIMenu.Build(),
                ModalOverlayPool.Build(),
                TipManager.Build(),
                LoadingScreen.Build(),
            },
        };
    }
}
