namespace Varnhold.Skerrywar;

/// <summary>
/// Keeps the <see cref="SpriteStamperTrunk"/>s that nobody needs at the moment. Its object is off, so that they are not seen.
/// </summary>
public sealed class SpriteStamperPool : Component, IslandGameplayManager.IAwake
{
    static SpriteStamperPool? instance;

    readonly Dictionary<(int Capacity, bool Loose), Stack<SpriteStamperTrunk>> freeTrunks = [];

    public void OnAwake(IslandGameplayManager manager)
    {
        instance = this;
        Object.Active = false;
    }

    public static bool IsReady => instance.IsAlive();

    public static SpriteStamperTrunk Get(int capacity, bool loose)
    {
        var free = instance!.FreeTrunks(capacity, loose);
        while (free.TryPop(out var trunk))
            if (trunk.IsAlive()) return trunk;
        return SpriteStamperTrunk.Create(instance.Object, capacity, loose);
    }

    public static void Release(SpriteStamperTrunk trunk)
    {
        if (instance.Alive() is not { } pool)
        {
            trunk.Object.Destroy();
            return;
        }
        trunk.Object.SetParent(pool.Object, keepWorldPose: false);
        trunk.ClearAll();
        pool.FreeTrunks(trunk.capacity, trunk.loose).Push(trunk);
    }

    Stack<SpriteStamperTrunk> FreeTrunks(int capacity, bool loose)
    {
        if (!freeTrunks.TryGetValue((capacity, loose), out var free)) freeTrunks[(capacity, loose)] = free = [];
        return free;
    }
}
