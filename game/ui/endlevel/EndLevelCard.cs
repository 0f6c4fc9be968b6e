namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The card that tells how a battle went. Its own clip calls what it says one after the other, and stands still while faces are revealed.
/// </summary>
public sealed class EndLevelCard : Component
{
    /// <summary>Where the clip begins for a battle without coins: after the part about them.</summary>
    public const float withoutCoins = 0.6333333f;

    const float patience = 30;

    static readonly AudioEventReference enemyFaceCardSound = "UI/InGame/EnemyFaceCard", coinSound = "UI/InGame/VictoryCoin";

    public AudioEventReference victoryAppearAudio = "UI/InGame/VictorySplash", disappearAudio = "UI/InGame/VictoryDespawn";

    /// <summary>Number of coins that the battle has brought.</summary>
    public CoinGraphic coin = null!;

    /// <summary>Texts that name the island.</summary>
    public Label[] titles = [];

    Animator? cardAnimator;
    EnemyLineup? enemyLineup;
    EndLevelHeroLineup? heroLineup;

    public Animator CardAnimator => cardAnimator ??= Get<Animator>()!;

    public bool IsAnimating => !CardAnimator.IsFinished;

    public void Show(LevelNode level)
    {
        enemyLineup ??= GetBelow<EnemyLineup>(inactive: true);
        heroLineup ??= GetBelow<EndLevelHeroLineup>(inactive: true);
        Words island = level.levelState.title;
        foreach (var title in titles) title.words = title.words.With("NAME", island);
        heroLineup?.Fill(level);
        Object.Active = true;
        enemyLineup?.Show();
    }

    /// <summary>Waits for the end of the card's clip.</summary>
    public IEnumerator UntilShown() => CardAnimator.UntilFinished(patience);

    // Called by the clip

    public void VictorySplash() => AudioEventWrapper.PostEvent(victoryAppearAudio);

    public void DisappearStart() => AudioEventWrapper.PostEvent(disappearAudio);

    public void EnemyLineupStart() => AudioEventWrapper.PostEvent(enemyFaceCardSound);

    public void PlayCointSound() => AudioEventWrapper.PostEvent(coinSound);

    public void StartHeroLineupStats()
    {
        if (heroLineup is not null) StartRoutine(PauseWhile(heroLineup.RevealDeaths()));
    }

    public void StartKillStats()
    {
        if (enemyLineup is not null) StartRoutine(PauseWhile(enemyLineup.Reveal()));
    }

    IEnumerator PauseWhile(IEnumerator work)
    {
        CardAnimator.Speed = 0;
        yield return work;
        CardAnimator.Speed = 1;
    }

    protected override void OnDisable() => CardAnimator.Speed = 1;
}
