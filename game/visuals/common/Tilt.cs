namespace Varnhold.Skerrywar;

/// <summary>Tilts its object forward and back, and over again and again. Clips can't do that with angles read back from the object.</summary>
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
