namespace Varnhold.Skerrywar.CoinDispensing;

/// <summary>Pays out the coins of the houses on a saved island: a column over each house, one coin after the other.</summary>
public sealed class CoinDispenser : Singleton<CoinDispenser>,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland
{
    /// <summary>Seconds between two coins and between two houses, and before the coins of a stone drop.</summary>
    const float pause = 0.3f, dropPause = 0.1f;

    static readonly AudioEventReference houseSavedSound = "UI/InGame/HouseSaved",
        burntCoinSound = "UI/InGame/CoinBurnt",
        stoneCoinSound = "UI/InGame/PhilosopherCoinSpawn", stoneDropSound = "UI/InGame/PhilosopherCoinDrop",
        vanishSound = "UI/InGame/CoinVanish", tokenSound = "UI/InGame/CheckpointToken";

    static readonly AudioEventIdArray goldCoinSounds = new("UI/InGame/Coin{0:00}", 1, 3);

    // Set by the scene
    public DispensedCoin goldCoinPrefab = null!;

    /// <summary>What appears over standing stones that were held: from there one can sail on after a defeat.</summary>
    public DispensedCoin checkpointTokenPrefab = null!;

    /// <summary>Effects where a coin appears, where one would have appeared over a lost house, and where a token does.</summary>
    public ReusableParticle? goldEffect, burntEffect, tokenEffect;

    /// <summary>Height of the lowest coin above its house, and distance between two coins.</summary>
    public float coinPadding = 0.1f, coinSpacing = 0.2f;

    /// <summary>How fast coins come out of the roof, in units a second, and how far.</summary>
    public float coinSpeed = 10, coinTravelDist = 0.5f;

    readonly WeakRef<Island> island = new();
    readonly List<DispensedCoin> shown = [];
    ElementPool<DispensedCoin> goldPool = null!, tokenPool = null!;
    Routine? paying, trial;
    int coinsInRow;

    /// <summary>Number of coins that have been paid out on this island.</summary>
    public int collectedCount { get; private set; }

    /// <summary>Whether more coins are to come.</summary>
    public bool isPaying => paying is { Done: false };

    public void OnAwake(IslandGameplayManager manager)
    {
        goldPool = new(goldCoinPrefab, Object);
        tokenPool = new(checkpointTokenPrefab, Object);
        tokenPool.Grow();
        manager.endOfLevel.LevelEnded += (saved, result) =>
        {
            EndTrial();
            var token = manager.endOfLevel.CheckpointEvent == CheckpointState.Saved ? saved.moduleContainer.checkpoint : null;
            if (result == LevelResult.Won && (CountReward() > 0 || token is not null)) paying = StartRoutine(Reward(saved, token));
        };
    }

    /// <summary>Makes all coins that may be needed before the battle begins.</summary>
    public IEnumerator OnSetup(Island island)
    {
        this.island.Target = island;
        for (var missing = island.levelNode.levelState.coinCount * 3 / 2 - goldPool.GetTotalCount(); missing > 0; missing--)
        {
            goldPool.Grow();
            yield return null;
        }
    }

    public void OnWipe(Island island)
    {
        paying?.Stop();
        EndTrial();
        this.island.Target = null;
    }

    void TakeBack()
    {
        goldPool.ReturnAll();
        tokenPool.ReturnAll();
        shown.Clear();
        collectedCount = 0;
    }

    void EndTrial()
    {
        trial?.Stop();
        TakeBack();
    }

    /// <summary>Shows during a battle how coins are paid out. Chance says which houses are saved, and nobody gets the coins.</summary>
    public void TryPayOut() => Try(TrialPayOut);

    /// <summary>Shows the columns of all houses for a moment.</summary>
    public void Preview() => Try(PreviewColumns);

    void Try(Func<Island, IEnumerator> show)
    {
        if (isPaying || island.Target is not { } present) return;
        EndTrial();
        trial = StartRoutine(show(present));
    }

    IEnumerator TrialPayOut(Island present)
    {
        const float hold = 3;
        yield return PayOut(present, static _ => Chance.Main.Float() < 0.5f);
        yield return Wait.RealSeconds(hold);
        TakeBack();
    }

    IEnumerator PreviewColumns(Island present)
    {
        const float hold = 2, pause = 0.5f, fading = 0.3f;
        var houses = present.village.houses;
        foreach (var house in houses)
        {
            house.Get<SquadReplenishLocation>()?.PlayGold();
            AudioEventWrapper.PostEvent(houseSavedSound.id, house);
        }
        yield return Wait.RealSeconds(pause);
        var highest = houses.Select(static house => house.coins).DefaultIfEmpty().Max();
        for (var level = 0; level < highest; level++)
        {
            foreach (var house in houses)
            {
                if (house.coins <= level) continue;
                AudioEventWrapper.PostEvent(goldCoinSounds[Math.Min(level, goldCoinSounds.Length - 1)], house);
                Show(house.coinContainer, level);
            }
            yield return Wait.RealSeconds(pause);
        }
        yield return Wait.RealSeconds(Math.Max(0, hold - highest * pause));
        foreach (var coin in shown) coin.Vanish();
        foreach (var house in houses) AudioEventWrapper.PostEvent(vanishSound.id, house);
        yield return Wait.RealSeconds(fading);
        TakeBack();
    }

    /// <summary>Coins that a saved island gives: those of all houses that stand, and of the squads' stones.</summary>
    public int CountReward() => island.Target is not { } saved ? 0
        : saved.village.houses.Sum(static house => house.IsStanding ? house.coins : 0)
            + Stones(saved).Sum(static stone => stone.GetCoinCount());

    static IEnumerable<PhilosophersStoneAbility> Stones(Island island) =>
        from squad in island.playerFaction.squads.OfType<EnglishSquad>()
        where squad.CanTakeOrders    // who has sailed away takes his stone along
        let stone = squad.upgradeManager.FindUpgrade<PhilosophersStoneAbility>()
        where stone is not null
        select stone;

    /// <summary>Coins that a battle has brought, also while they are still paid out.</summary>
    public int CountReward(LevelResult result) => result == LevelResult.Won ? CountReward() : 0;

    /// <summary>Ends the payment. Coins that are still to come count at once.</summary>
    public void Finish()
    {
        if (!isPaying) return;
        paying!.Stop();
        collectedCount = CountReward();
    }

    /// <param name="stones">Where a token appears; null if there is none.</param>
    IEnumerator Reward(Island saved, Vector3? stones)
    {
        const float overBanner = 1.15f;
        yield return PayOut(saved, static house => house.IsStanding);
        if (stones is not { } place) yield break;
        var token = tokenPool.Get();
        saved.Object.Add(token.Object);
        Raise(token, place.Y + overBanner);
        token.Transform.LocalPosition += place with { Y = 0 };
        AudioEventWrapper.PostEvent(tokenSound.id, token);
        tokenEffect?.PlayAt(token.Transform.Position, Vector3.UnitY);
        yield return Wait.RealSeconds(2 * pause);
    }

    void Raise(DispensedCoin coin, float height) => coin.RiseTo(height, coinTravelDist, coinSpeed);

    IEnumerator PayOut(Island saved, Func<House, bool> isSaved)
    {
        coinsInRow = 0;
        yield return Wait.RealSeconds(pause);
        foreach (var house in saved.village.houses)
        {
            if (house.coins < 1) continue;
            if (isSaved(house)) yield return PayOutHouse(house);
            else yield return BurnCoins(house);
            yield return Wait.RealSeconds(pause);
        }
        foreach (var stone in Stones(saved).ToList()) yield return PayOutStone(stone);
    }

    IEnumerator PayOutHouse(House house)
    {
        AudioEventWrapper.PostEvent(houseSavedSound.id, house);
        house.Get<SquadReplenishLocation>()?.PlayGold();
        yield return Wait.RealSeconds(pause);
        for (var level = 0; level < house.coins; level++)
        {
            AudioEventWrapper.PostEvent(goldCoinSounds[Math.Min(coinsInRow++, goldCoinSounds.Length - 1)], house);
            Show(house.coinContainer, level);
            yield return Wait.RealSeconds(pause);
        }
        coinsInRow--;
    }

    /// <summary>Shows the coins that a lost house would have given.</summary>
    IEnumerator BurnCoins(House house)
    {
        for (var level = 0; level < house.coins; level++)
        {
            AudioEventWrapper.PostEvent(burntCoinSound.id, house);
            burntEffect?.PlayAt(house.coinContainer.Position + Vector3.UnitY * HeightOf(level), Vector3.UnitY);
            yield return Wait.RealSeconds(pause);
        }
        coinsInRow = 0;
    }

    IEnumerator PayOutStone(PhilosophersStoneAbility stone)
    {
        yield return Wait.RealSeconds(pause);
        var coins = new List<DispensedCoin>();
        for (var i = 0; i < stone.GetCoinCount(); i++)
        {
            var coin = Show(stone.anchor, i);
            coin.SetRed(true);
            AudioEventWrapper.PostEvent(stoneCoinSound.id, coin);
            coins.Add(coin);
            yield return Wait.RealSeconds(pause);
        }
        yield return Wait.RealSeconds(pause);
        foreach (var coin in coins)
        {
            coin.SetRed(false);
            AudioEventWrapper.PostEvent(stoneDropSound.id, coin);
            yield return Wait.RealSeconds(dropPause);
        }
    }

    float HeightOf(int level) => coinPadding + coinSpacing * level;

    DispensedCoin Show(Transform anchor, int level)
    {
        var coin = goldPool.Get();
        anchor.Object.Add(coin.Object);
        Raise(coin, HeightOf(level));
        goldEffect?.PlayAt(coin.Transform.Position, Vector3.UnitY);
        shown.Add(coin);
        collectedCount++;
        return coin;
    }
}
