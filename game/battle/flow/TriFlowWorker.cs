namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Runs the passes of a flow field beside the main thread.</summary>
sealed class TriFlowWorker(NavigationMesh mesh) : SideWork
{
    public readonly TriFlowBuilder builder = new(mesh);

    protected override void Run() => builder.Build();

    protected override bool isWanted => builder.hasMesh;
}
