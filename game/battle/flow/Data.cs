namespace Varnhold.Skerrywar.TriFlow;

/// <summary>What a soldier to whom a flow field leads says about himself.</summary>
public struct Data(IFlowEntity? entity, NavPos navPos, bool dangerous, bool hittable, float distance, Vector3 dir, float amount)
{
    /// <summary>The data where a field leads to nobody.</summary>
    public static Data empty => new(null, NavPos.empty, dangerous: false, hittable: false, float.MaxValue, amount: 1);

    public IFlowEntity? entity = entity;
    public NavPos navPos = navPos;
    public bool dangerous = dangerous;
    public bool hittable = hittable;

    /// <summary>Added to the length of every way that ends at this soldier.</summary>
    public float distance = distance;

    public Vector3 dir = dir;

    /// <summary>How strongly the soldier counts in who holds the ground, 0 to 1.</summary>
    public float amount = amount;

    public Data(IFlowEntity? entity, NavPos navPos, bool dangerous, bool hittable, float distance, float amount)
        : this(entity, navPos, dangerous, hittable, distance, Vector3.Zero, amount) { }

    public readonly bool valid => entity.IsAlive();

    public readonly bool entityDestroyed => entity is not null && !entity.IsAlive();

    public readonly Brain? brain => entity as Brain;

    public readonly AgentComponent? agentComponent => entity as AgentComponent;

    public readonly Agent? agent => agentComponent.Alive()?.GetAgent();
}
