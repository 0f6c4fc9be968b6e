namespace Varnhold.Skerrywar;

/// <summary>Spills the gold of fallen raiders on the ground, as three coins each.</summary>
public sealed class EnemyGoldDropManager : Singleton<EnemyGoldDropManager>, IslandGameplayManager.IWipeIsland
{
    const int coinsEach = 3;
    const float height = 0.3f;

    /// <summary>The way from one coin to the next, so that one sees how many there are.</summary>
    static readonly Vector3 apart = new(0.09f, 0, -0.09f);

    /// <summary>The force that throws a coin up and aside.</summary>
    static readonly Vector3 force = new(1, 10, 1);

    /// <summary>The template of the coins.</summary>
    public EnemyGoldPoolItem m_coinItem = null!;

    ElementPool<EnemyGoldPoolItem>? coinPool;

    ElementPool<EnemyGoldPoolItem> Coins => coinPool ??= new(m_coinItem, Object);

    public void Drop(SceneObject origin, int amount)
    {
        for (var i = 0; i < coinsEach; i++)
        {
            var coin = Coins.Get();
            coin.amount = i == 0 ? amount - amount / coinsEach * (coinsEach - 1) : amount / coinsEach;
            coin.Transform.Position = origin.Transform.Position + height * Vector3.UnitY + (i - 1) * apart;
            coin.Get<RigidBody>()!.AddForce(force);
        }
    }

    /// <summary>Lets all coins on the ground fly to the counter.</summary>
    /// <param name="done">Called once all coins have arrived.</param>
    public void CollectAll(Action? done)
    {
        foreach (var coin in Coins.inUse)
            if (coin.IsOnGround) coin.Collect();
        StartRoutine(Wait());

        IEnumerator Wait()
        {
            while (Coins.inUse.Count > 0) yield return null;
            done?.Invoke();
        }
    }

    public void OnWipe(Island island)
    {
        StopRoutines();
        coinPool?.ReturnAll();
    }
}
