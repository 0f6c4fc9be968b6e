namespace Varnhold.Skerrywar;

/// <summary>Tells the shader of a ship how its oars are held. Animation clips set the value.</summary>
public sealed class Oars : Component
{
    static readonly ShaderId oarsUp = "_OarsUp";

    /// <summary>How far the oars are out of the water: at 0 the crew rows, at 1 they are raised.</summary>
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
