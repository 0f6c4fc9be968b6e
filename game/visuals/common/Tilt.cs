namespace Varnhold.Skerrywar;

/// <summary>Tilts its object forward and back, also right over, which clips can't do with angles read back from the object.</summary>
public sealed class Tilt : Component
{
    [NotCloned]
    public float degrees
    {
        get;
        set
        {
            field = value;
            Transform.LocalRotation = Maths.Euler(value, 0, 0);
        }
    }
}
