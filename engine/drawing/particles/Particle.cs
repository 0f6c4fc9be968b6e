namespace Engine;

/// <summary>One of the small things that a <see cref="ParticleEffect"/> is made of.</summary>
public struct Particle
{
    /// <summary>The particle's place in the world, or in the effect's own space if that takes its particles along.</summary>
    public Vector3 Position;

    public Vector3 Velocity;

    /// <summary>Seconds since its start. It ends when this reaches <see cref="Life"/>.</summary>
    public float Age;

    public float Life;

    /// <summary>Height in units, before <see cref="ParticleEffect.SizeOverLife"/>.</summary>
    public float Size;

    /// <summary>The particle's turn in the plane of the picture, in degrees.</summary>
    public float Angle;

    /// <summary>Degrees a second.</summary>
    public float Spin;

    /// <summary>Before <see cref="ParticleEffect.ColourOverLife"/>.</summary>
    public Colour32 Colour;

    /// <summary>
    /// A number from 0 to 1 that the particle keeps for life. It decides which picture shows, and whatever a shader wants to vary.
    /// </summary>
    public float Luck;
}
