using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>What lies over the view of a battle. A new part is one more line here.</summary>
static class Hud
{
    public static SceneObject Build(IslandGameplayManager manager)
    {
        var notices = IslandUINotificationManager.Build();
        return new("Hud", new RectTransform())
        {
            new Canvas(), new CanvasScaler(),
            new IslandUIManager { _gameplayManager = manager, _notificationManager = notices.Get<IslandUINotificationManager>()! },
            TouchPauseButton.Build(),
            Banners(),
            notices,
        };
    }

    static SceneObject Banners()
    {
        var example = SquadSelectedBanner.Build();
        return new("Banners", Place.All()) { new SquadBannerManager { squadBannerReference = example.Get<SquadSelectedBanner>()! }, example };
    }
}
