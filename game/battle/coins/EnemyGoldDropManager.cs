namespace Varnhold.Skerrywar;

/// <summary>Spills the gold of fallen raiders on the ground, as three coins each.</summary>
public sealed class EnemyGoldDropManager : Singleton<EnemyGoldDropManager>, IslandGameplayManager.IWipeIsland
{
    const float height = 0.3f;

    /// <summary>Where the coins of one raider start, around the place above him. They fall as a handful that can be counted.</summary>
    static readonly Vector3[] handful = [new(-0.05f, 0.02f, 0.05f), new(0.04f, 0.07f, -0.05f), new(0.06f, -0.05f, 0.04f)];

    /// <summary>The force that throws a coin up and aside.</summary>
    static readonly Vector3 force = new(1, 10, 1);

    /// <summary>The template of the coins.</summary>
    public EnemyGoldPoolItem m_coinItem = null!;

    ElementPool<EnemyGoldPoolItem>? coinPool;

    ElementPool<EnemyGoldPoolItem> Coins => coinPool ??= new(m_coinItem, Object);

    public void Drop(SceneObject origin, int amount)
    {
        var share = amount / handful.Length;
        for (var i = 0; i < handful.Length; i++)
        {
            var coin = Coins.Get();
            coin.amount = i == 0 ? amount - share * (handful.Length - 1) : share;
            coin.Transform.Position = origin.Transform.Position + height * Vector3.UnitY + handful[i];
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
