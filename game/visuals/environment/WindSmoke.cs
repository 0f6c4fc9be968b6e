namespace Varnhold.Skerrywar;

/// <summary>The smoke of a burning house, which goes with the wind.</summary>
public sealed class WindSmoke : Component
{
    readonly PropertyBlock properties = new();

    /// <summary>Changes a value of its shader.</summary>
    public void SetFloat(ShaderId id, float value) => properties.Set(id, value);
}
