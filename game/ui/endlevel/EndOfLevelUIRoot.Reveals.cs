namespace Varnhold.Skerrywar.UI;

public sealed partial class EndOfLevelUIRoot
{
    const string disappear = "Disappear", lost = "Lost";
    const float hold = 2.4f, short_ = 0.6f, shorter = 0.3f;

    /// <summary>How far the view looks aside while the card is there, as a part of the heights that it can show.</summary>
    const float lookAside = 0.2f;

    static readonly AudioEventReference getCharacter = "UI/InGame/GetCharacter", getCharacterExit = "UI/InGame/GetCharacterExit",
        checkpointSound = "UI/InGame/CheckpointReached", checkpointLostSound = "UI/InGame/LooseCheckpoint",
        looseItem = "UI/InGame/LooseItem";

    EndLevelCard victoryCard = null!, defeatCard = null!;
    EndLevelHeroLineup victoryHeroLineup = null!;
    VictoryCardUI victoryRewards = null!;
    DefeatCardUI defeatConditions = null!;
    EndLevelStatsUI defeatHeroes = null!;

    /// <summary>Panels that lie over the card for as long as they have something to tell.</summary>
    SceneObject itemPanel = null!, recruitPanel = null!, checkpointPanel = null!;

    /// <summary>What was found, before the card.</summary>
    EndLevelItemPopup itemPopup = null!;

    /// <summary>Parts of the panels: the recruit's trait, what is new to the collection, and the two looks of a harbour.</summary>
    SceneObject traitPanel = null!, metaTraitPanel = null!, checkpointReached = null!, checkpointLost = null!;

    Label itemLoc = null!, traitLoc = null!, recruitName = null!, fallenTitle = null!;
    MaskedSprite itemIcon = null!;
    Portrait recruitPortrait = null!;

    void HidePanels()
    {
        itemPanel.Active = itemPopup.Object.Active = recruitPanel.Active = false;
        checkpointPanel.Active = traitPanel.Active = metaTraitPanel.Active = victoryHeroLineup.Object.Active = false;
    }

    IEnumerator VictoryReveal(LevelNode level)
    {
        var savedPanTarget = levelCamera.targetHeight;
        var (lowest, highest) = levelCamera.Get<CameraLimiter>()!.HeightLimits;
        levelCamera.FocusHeight(savedPanTarget + lookAside * (highest - lowest));
        victoryCard.Show(level);
        ShowCoins(level.island!.enemyGold + gameplayManager.coinDispenser.collectedCount);
        yield return victoryRewards.ShowStars(level);
        yield return victoryCard.UntilShown();
        LoggerHelper.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"The victory card was shown at {Time.Now:0.00} s"));

        var end = gameplayManager.endOfLevel;
        if (end.CheckpointEvent == CheckpointState.Saved)
        {
            ShowCheckpoint(isReached: true);
            AudioEventWrapper.PostEvent(checkpointSound);
            yield return Wait.RealSeconds(hold);
            yield return Close(checkpointPanel);
        }
        if (end.Recruit is { } recruit) yield return RevealRecruit(recruit, level.levelState.metaReward);
        if (level.island!.playerFaction.squads.Count(static squad => squad is EnglishSquad { IsHeroAlive: false }) is > 0 and var fallen)
        {
            fallenTitle.words = new Words("RESULT/HEROES_FALLEN").With("Count", Qel.Utilities.IntStringCache.GetNumber(fallen));
            victoryHeroLineup.Fill(level);
            yield return null;
            yield return victoryHeroLineup.ShowLineup();
        }
        if (end.CheckpointEvent == CheckpointState.Destroyed) yield return RevealLostCheckpoint();
        yield return Wait.RealSeconds(shorter);
        HidePanels();
        levelCamera.FocusHeight(savedPanTarget);
    }

    IEnumerator DefeatReveal(LevelNode level)
    {
        defeatCard.Show(level);
        defeatHeroes.Show(level.island!, result == LevelResult.Fled);
        yield return defeatConditions.ShowConditions(level);
        yield return defeatCard.UntilShown();
        var end = gameplayManager.endOfLevel;
        if (end.CheckpointEvent == CheckpointState.Destroyed) yield return RevealLostCheckpoint();
        if (end.LostItem is { } item)
        {
            yield return Wait.RealSeconds(shorter);
            itemIcon.SetUpgrade(item, 0);
            itemLoc.words = item.nameTerm;
            itemPanel.Active = true;
            AudioEventWrapper.PostEvent(looseItem);
            yield return Play(itemPanel, lost);
            itemPanel.Active = false;
        }
        yield return null;
    }

    /// <summary>Shows the coins of a battle. Without any, the card's clip skips their part.</summary>
    void ShowCoins(int count)
    {
        var coin = victoryCard.coin;
        coin.Initialize();
        coin.visibleState.SetActive(count > 0);
        if (count > 0) coin.text.Get<CoinUpAnimation>()!.SetTarget(count);
        else victoryCard.CardAnimator.JumpTo(EndLevelCard.withoutCoins);
    }

    static IEnumerator ShowBadge(SceneObject badge)
    {
        yield return Wait.RealSeconds(short_);
        badge.Active = true;
        yield return Wait.RealSeconds(short_);
    }

    IEnumerator RevealRecruit(HeroDefinition hero, bool isNew)
    {
        AudioEventWrapper.PostEvent(getCharacter);
        recruitPortrait.Show(hero);
        Banner.Dress(recruitPanel, recruitPortrait.likeness.cloth);
        recruitName.words = new Words("RESULT/JOINS").With("NAME", hero.GetLocalizedName());
        recruitPanel.Active = true;
        var trait = hero.traitUpgrade?.definition;
        if (trait is not null)
        {
            traitLoc.words = trait.nameTerm;
            traitPanel.Active = true;
            if (isNew) yield return ShowBadge(metaTraitPanel);
        }
        yield return Wait.RealSeconds(hold);
        AudioEventWrapper.PostEvent(getCharacterExit);
        if (trait is not null)
        {
            if (isNew) yield return Close(metaTraitPanel);
            yield return Close(traitPanel);
        }
        yield return Close(recruitPanel);
    }

    void ShowCheckpoint(bool isReached)
    {
        (checkpointReached.Active, checkpointLost.Active) = (isReached, !isReached);
        checkpointPanel.Active = true;
    }

    IEnumerator RevealLostCheckpoint()
    {
        yield return Wait.RealSeconds(shorter);
        ShowCheckpoint(isReached: false);
        AudioEventWrapper.PostEvent(checkpointLostSound);
        yield return Play(checkpointPanel, lost);
        checkpointPanel.Active = false;
    }

    static IEnumerator Close(SceneObject panel)
    {
        panel.Get<Animator>()!.Play(disappear);
        yield return Wait.RealSeconds(shorter);
    }

    static IEnumerator Play(SceneObject panel, string state)
    {
        const float patience = 5;
        var animator = panel.Get<Animator>()!;
        animator.Play(state);
        yield return null;
        yield return animator.UntilFinished(patience);
    }
}
