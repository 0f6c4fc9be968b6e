namespace Varnhold.Skerrywar;

/// <summary>Goes where its order leads, and does nothing else.</summary>
public sealed class Follower : Brain
{
    protected override void Setup()
    {
        base.Setup();
        brainState.AddUpdate(() => currentOrder.ApplyOrder());
    }
}
