namespace Varnhold.Skerrywar;

/// <summary>The ribbon behind somebody who leaps. It fades by itself.</summary>
struct JumpTrail
{
    /// <summary>Place of the ribbon above the feet.</summary>
    static readonly Vector3 place = new(0, 0.3f, 0);

    SceneObject? ribbon;

    public void Begin(Agent agent)
    {
        ribbon = PrefabManager.Instance.jumpTrail?.Clone(agent.faction.island!.runContainer!.Object);
        Follow(agent);
    }

    public readonly void Follow(Agent agent)
    {
        if (ribbon is { IsDestroyed: false }) ribbon.Transform.Position = agent.Transform.TransformPoint(place);
    }

    public void End() => ribbon = null;
}
