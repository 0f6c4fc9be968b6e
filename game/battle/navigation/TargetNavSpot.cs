namespace Varnhold.Skerrywar;

/// <summary>Marks a spot that can be chosen.</summary>
public sealed class TargetNavSpot : TargetMesh
{
    /// <summary>A part of the mark that wants to know the spot.</summary>
    public interface INavSpotComponent
    {
        void SetNavSpot(NavSpot? spot);
    }

    readonly WeakRef<NavSpot> navSpotRef = new();
    List<INavSpotComponent> components = [];
    ElementPool<TargetNavSpot>? spotPool;

    public override void SetPool<T>(ElementPool<T> pool)
    {
        spotPool = pool as ElementPool<TargetNavSpot>;
        base.SetPool(pool);
    }

    protected override void Init()
    {
        base.Init();
        components = AllBelow<INavSpotComponent>(inactive: true);
    }

    protected override void ReturnToPool() => spotPool?.Return(this);

    public void Setup(NavSpot? spot)
    {
        SetTarget(spot?.footprintMesh, spot?.Transform);
        navSpotRef.Target = spot;
        foreach (var component in components) component.SetNavSpot(spot);
    }

    public NavSpot? GetNavSpot() => navSpotRef.Target;
}
