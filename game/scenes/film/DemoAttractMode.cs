using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// Shows a battle that fights by itself when nobody has touched anything for a while, for a computer at a fair:
/// <c>./play attract</c>. Any input leads back to the title, also if somebody has walked away from a battle or the chart.
/// </summary>
/// <remarks>The battle is one of a voyage that is never stored, so nothing of it stays with the player.</remarks>
sealed class DemoAttractMode : Component
{
    const float openingSeconds = 2, longestFilm = 150, lastView = 4;

    /// <summary>How many heroes fight, and the first island that is worth it.</summary>
    const int heroes = 4, firstLevel = 2;

    Timeout timeout = null!;
    Routine? film;

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static IslandWinConditions Conditions => Manager.GetBelow<IslandWinConditions>(inactive: true)!;

    public static SceneObject Build() => new("Film")
    {
        new DemoDependent { availableInDemo = DemoDependent.Availability.DemoOnly }, new Timeout(), new DemoAttractMode(),
    };

    protected override void OnCreate()
    {
        timeout = Get<Timeout>()!;
        timeout.TimedOut += () => film = StartRoutine(Film());
    }

    protected override void OnUpdate()
    {
        if (film is { Done: false }) return;
        timeout.allow = GameLauncher.isPlayerKnown && !FogVeil.Instance.isClosed
            && LoadingManager.Instance.Requests.Count == 0 && CampaignManager.Instance.GetCampaign() is not null;
    }

    IEnumerator Film()
    {
        var campaign = CampaignManager.Instance.GetCampaign()!;
        var (save, stats, visited) = (campaign.save, Profile.user.stats, Chapters.lastVisited);
        UIManager.Instance.CloseAllMenus();    // so that nobody sets off while the fog closes
        yield return FogVeil.Instance.Close();
        Scenes.First<Opening>()?.Object.Destroy();
        yield return Manager.levelLeaver.LeaveForAttractMode();
        try
        {
            Profile.user.stats = new();
            Profile.ResumeVoyage(campaign.save = Voyage(save));
            yield return StartRoutine(Battle(campaign));    // whatever happens there, the title comes back
            CinematicCamera.LeaveCinematicMode();
            yield return Manager.levelLeaver.LeaveForAttractMode();
        }
        finally
        {
            (Profile.user.stats, Chapters.lastVisited) = (stats, visited);
            Profile.ResumeVoyage(campaign.save = save);
            if (IslandGameplayManager.HasInstance) Conditions.Enabled = true;    // somebody may have closed the game
        }
        Stack.Instance.menuState.Activate();
        yield return Opening.Begin(Object.Scene!, visited.levelSetting.sceneSetting!);
        timeout.ResetIdle();
    }

    static CampaignSave Voyage(CampaignSave save)
    {
        var voyage = new CampaignSave
        {
            seed = save.seed, levelStates = save.levelStates, crew = CrewMember.Muster(),
            prefs = save.prefs with { difficulty = CampaignDifficulty.Normal },
        };
        voyage.RebuildLevelIndex();
        return voyage;
    }

    IEnumerator Battle(Campaign campaign)
    {
        CinematicCamera.EnterCinematicMode();
        var levels = campaign.levels;
        yield return ChartRoad.Cross(levels[Chance.Main.Int(Math.Min(firstLevel, levels.Count - 1), levels.Count)]);
        var cast = campaign.save.heroes.Take(heroes).ToList();
        foreach (var hero in cast)
        {
            var figure = HeroGeneratorUI.Instance.CreateFigure();
            figure.Show(hero, hero.id);
            figure.Paint();
            yield return null;
        }
        yield return Play(cast);
        yield return FogVeil.Instance.Close();
        foreach (var hero in cast) hero.monoHero!.Object.Destroy();
    }

    /// <summary>Lets the battle go on until it is decided, or until somebody touches something.</summary>
    IEnumerator Play(List<HeroDefinition> cast)
    {
        var island = Manager.currentIsland.Target!;
        Conditions.Enabled = false;    // a result would be stored in place of the player's own voyage
        Manager.StartVoyageBattle(cast);
        var (flight, lieutenant) = (new FilmFlight(CinematicCamera.FindInScenes()!, island), new Lieutenant(island));
        var opening = StartRoutine(FogVeil.Instance.Open(openingSeconds));
        for (float seconds = 0, left = lastView; timeout.timedOut && seconds < longestFilm && left > 0; seconds += Time.RealDelta)
        {
            lieutenant.Lead();
            flight.Step();
            var isDecided = Manager.islandStateTree.battleState.IsActive && (island.playerFaction.agents.Count == 0
                || island.raid.LastWaveLanded && island.enemyFaction.agents.Count == 0);
            if (isDecided) left -= Time.RealDelta;
            yield return null;
        }
        opening.Stop();
    }
}
