namespace Engine;

/// <summary>One of the small things that a <see cref="ParticleEffect"/> is made of.</summary>
public struct Particle
{
    /// <summary>In the world, or in the effect's own space if it takes its particles along.</summary>
    public Vector3 Position;

    public Vector3 Velocity;

    /// <summary>Seconds since its start. It ends when this reaches <see cref="Life"/>.</summary>
    public float Age;

    public float Life;

    /// <summary>Height in units, before <see cref="ParticleEffect.SizeOverLife"/>.</summary>
    public float Size;

    /// <summary>In the plane of the picture, in degrees.</summary>
    public float Angle;

    /// <summary>Degrees a second.</summary>
    public float Spin;

    /// <summary>Before <see cref="ParticleEffect.ColourOverLife"/>.</summary>
    public Colour32 Colour;

    /// <summary>0 to 1, its own for life: which picture it shows, and whatever a shader wants to vary.</summary>
    public float Luck;
}
