namespace Varnhold.Skerrywar;

/// <summary>Tells the shader of a ship how its oars are held, for clips to say.</summary>
public sealed class Oars : Component
{
    static readonly ShaderId oarsUp = "_OarsUp";

    /// <summary>0: they row. 1: they are out of the water.</summary>
    public float raised;

    readonly PropertyBlock properties = new();
    float shown;

    protected override void OnLateUpdate()
    {
        if (raised == shown) return;
        shown = raised;
        properties.Set(oarsUp, raised);
        Get<MeshRenderer>()!.SetProperties(properties);
    }
}
