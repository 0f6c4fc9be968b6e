using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>A brain that goes where its order leads. A soldier without an order watches the nearest enemy.</summary>
sealed class Follower : Brain
{
    protected override void Setup()
    {
        base.Setup();
        brainState.AddUpdate(LookOut);
        brainState.AddUpdate(() => currentOrder.ApplyOrder());
    }

    void LookOut()
    {
        if (agent.FlowTarget is not null && agent.navPos.isValid)
            agent.SetLook(agent.navPos.transform!.TransformDirection(agent.flowDirection), speed: 360, threshold: 20);
    }
}
