namespace Varnhold.Skerrywar;

/// <summary>A coin that a raider has dropped. It lies on the ground for a moment, and then flies to the player's counter.</summary>
public sealed class EnemyGoldPoolItem : Component, IPoolable
{
    public enum CoinState { DropToGround = 0, Wait = 1, Fly = 2, OnDispear = 3, Dispear = 4 }

    const float longestWait = 2;

    /// <summary>
    /// By how much the share of the remaining way grows that the coin flies in a sixtieth of a second, and the square of the distance at
    /// which it has arrived.
    /// </summary>
    const float acceleration = 0.02f, arrivalSquared = 0.1f;

    const float framesPerSecond = 60;

    /// <summary>
    /// Place of the counter in the upper right corner, in parts of the screen. Where the interface is mirrored it is on the left.
    /// </summary>
    static Vector3 targetViewport => new(LocalizationHelpers.IsRightToLeft ? 0.05f : 0.95f, 0.95f, 0);

    ElementPool<EnemyGoldPoolItem>? pool;
    float waitTime, flyProgress;

    /// <summary>Number of coins that it counts as.</summary>
    [NotCloned] public int amount;

    public CoinState state { get; private set; } = CoinState.Dispear;

    public bool IsOnGround => state is CoinState.DropToGround or CoinState.Wait;

    RigidBody Body => Get<RigidBody>()!;

    /// <summary>Lets the coin fly to the counter.</summary>
    public void Collect()
    {
        (state, flyProgress) = (CoinState.Fly, 0);
        Body.Kinematic = true;
    }

    protected override void OnUpdate()
    {
        switch (state)
        {
            case CoinState.DropToGround:
                state = CoinState.Wait;
                break;
            case CoinState.Wait:
                waitTime += Time.Delta;
                if (waitTime > longestWait || Transform.Position.Y < WorldConstants.waterLevel) Collect();
                break;
            case CoinState.Fly when LevelCamera.HasInstance:
                var target = LevelCamera.Instance.Camera.ViewportToWorld(targetViewport);
                var frames = Time.Delta * framesPerSecond;
                flyProgress = Math.Min(flyProgress + acceleration * frames, 1);
                Transform.Position = Maths.Lerp(target, Transform.Position, MathF.Pow(1 - flyProgress, frames));
                if (Vector3.DistanceSquared(Transform.Position, target) < arrivalSquared) state = CoinState.OnDispear;
                break;
            case CoinState.OnDispear:
                AudioEventWrapper.PostEvent("UI/InGame/CoinAdd");
                if (IslandGameplayManager.Instance.currentIsland.Target is { } island) island.enemyGold += amount;
                pool?.Return(this);
                break;
        }
    }

    void IPoolable.SetPool<T>(ElementPool<T> pool) => this.pool = pool as ElementPool<EnemyGoldPoolItem>;

    public void OnRemoved()
    {
        (state, waitTime) = (CoinState.DropToGround, 0);
        Object.Active = true;
        Body.Kinematic = false;
    }

    public void OnReturned()
    {
        state = CoinState.Dispear;
        Object.Active = false;
    }
}
