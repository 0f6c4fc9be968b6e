namespace Varnhold.Skerrywar.UI;

/// <summary>The heroes who defended an island, side by side. Those who fell are shown one after the other.</summary>
public sealed class EndLevelHeroLineup : Component, IGameSetup
{
    const float step = 0.6f;

    /// <summary>Seconds after which the line-up goes on even if a clip hasn't ended.</summary>
    const float patience = 4;

    public AudioEventReference heroesSound = "UI/InGame/Heroes", heroDieSound = "UI/InGame/HeroDie";

    /// <summary>Raised when a hero is shown to have fallen.</summary>
    public event Action<HeroDefinition>? fell;

    readonly ElementPool<EndLevelHeroIcon> iconPool = new();
    Animator? cardAnimator;
    bool lineupPaused;

    public static SceneObject Build(RectTransform place, float face, float gap) => new("Heroes", place)
    {
        new EndLevelHeroLineup(), new RowLayout { Spacing = gap, Alignment = new(0.5f) }, EndLevelHeroIcon.Build(face),
    };

    /// <summary>Faces alone, laid over banners that tell the rest.</summary>
    public static SceneObject BuildFaces(RectTransform place, LayoutGroup layout, float face) => new("Faces", place)
    {
        new EndLevelHeroLineup(), layout, EndLevelHeroIcon.Build(face, isAlone: false),
    };

    public void OnGameAwake()
    {
        iconPool.Init(AllBelow<EndLevelHeroIcon>(inactive: true));
        cardAnimator = Get<Animator>();
    }

    /// <summary>Shows the heroes of all squads that fought on the level's island.</summary>
    public void Fill(LevelNode level)
    {
        iconPool.ReturnAll();
        var recruit = IslandGameplayManager.Instance.endOfLevel.Recruit;
        foreach (var squad in level.island!.playerFaction.squads.OfType<EnglishSquad>())
            if (squad.hero is { } hero) iconPool.Get().Fill(squad, squad.HasLeft, isRecruit: hero == recruit);
        if (Get<RowLayout>() is not null) Object.Fit();    // a grid has its cells
    }

    public void DoLineup()
    {
        lineupPaused = false;
        if (cardAnimator is not null) cardAnimator.Speed = 0;
    }

    public IEnumerator RevealDeaths()
    {
        yield return null;
        yield return Wait.RealSeconds(step);
        foreach (var icon in iconPool.inUse.ToArray())
        {
            if (!icon.dead.Active) continue;
            icon.Die();
            fell?.Invoke(icon.hero!);
            AudioEventWrapper.PostEvent(heroDieSound);
            yield return Wait.RealSeconds(step);
        }
        yield return Wait.RealSeconds(step);
    }

    /// <summary>Shows the heroes by themselves, then hides them again.</summary>
    public IEnumerator ShowLineup()
    {
        lineupPaused = true;
        cardAnimator!.Speed = 1;    // the last line-up may have been cut short while it stood still
        AudioEventWrapper.PostEvent(heroesSound);
        Object.Active = true;
        yield return null;
        for (var end = Time.RealNow + patience; lineupPaused && Time.RealNow < end;) yield return null;
        yield return RevealDeaths();
        yield return Wait.RealSeconds(step);
        cardAnimator.Speed = 1;
        yield return cardAnimator.UntilFinished(patience);
        Object.Active = false;
    }
}
