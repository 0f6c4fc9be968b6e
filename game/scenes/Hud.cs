using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>What lies over the view of a battle. A new part is one more line here.</summary>
static class Hud
{
    /// <summary>The parts of the screen that heroes, and the island's name with its ships, cover for all of a battle.</summary>
    public static Rect[] CoversOf(Island island)
    {
        if (TallPlace.isNeeded) return [];
        const float name = 0.3f, ship = 0.04f;
        return [new(0.67f, 0, 0.33f, 0.2f), new(0, 0.86f, name + island.levelNode.levelState.wavesCount * ship, 0.14f)];
    }

    public static SceneObject Build(IslandGameplayManager manager, IslandStateTree states)
    {
        var info = BattleInfo.Build(states, out var title);
        var notices = IslandUINotificationManager.Build();
        notices.Get<IslandUINotificationManager>()!.title = (RectTransform)title.Child("Sign")!.Transform;
        var faces = BattleHudIconManager.Build();
        RectTransform view = Place.All(), safeZone = Place.All();
        var viewfinder = new IslandViewfinder { defaultTransform = view };
        return new("Hud", new RectTransform())
        {
            new Canvas(), new CanvasScaler(), new PlatformCanvasScaler { safeZoneScaler = safeZone, tallWidth = 1300 },
            new IslandUIManager
            {
                _gameplayManager = manager, _notificationManager = notices.Get<IslandUINotificationManager>()!,
                _islandViewfinder = viewfinder, faces = faces.Get<BattleHudIconManager>()!,
            },
            new EnemyLineupIntro
            {
                kinds = Raiders.references.Values.Select(static looks => looks[0]), hasPlayer = static () => AllScenes.hasPlayer,
            },
            new SceneObject("View", view) { viewfinder },
            new SceneObject("Parts", safeZone)
            {
                new ReadingDirection(),
                new SceneObject("Battle", Place.All())
                {
                    new StateDependent { rules = [new() { states = [states.playState] }] },
                    faces,
                    info,
                    HeroVitalityIconManager.Build(),
                },
                title,
                LoadoutUI.Build(),
                TouchMoveConfirmer.Build(GroundMarks.target),
                Banners(),
                notices,
                FirstLesson.Build(),
                EndOfLevelUIRoot.Build(states.endOfLevelState),
                WonGameScreen.Build(states.wonState),
            },
        };
    }

    static SceneObject Banners()
    {
        var example = SquadSelectedBanner.Build();
        example.PrepareClones();
        return new("Banners", Place.All())
        {
            new SquadBannerManager { squadBannerReference = example.Get<SquadSelectedBanner>()! }, example,
        };
    }
}
