namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Where a flow field starts.</summary>
public struct TriFlowSource(Data data)
{
    public NavPos navPos = data.navPos;
    public Data data = data;
}
