namespace Engine;

/// <summary>
/// The shape of a whole effect: four corners a particle, all on its spot. The shader moves them apart, for each camera anew.
/// </summary>
/// <remarks>
/// See <c>particle.glsl</c>: uv1 is the corner's way from the spot, right and up. What is up and right in the world
/// stands in the normal and the tangent, or is left to the camera.
/// </remarks>
sealed class ParticleMesh
{
    /// <summary>What an effect without pictures shows: the whole of a material's texture, or whatever its shader makes up.</summary>
    static readonly Sprite plain = new(Texture.White, new(0, 0, 1, 1), new(0.5f), 1);

    int[] order = [];
    float[] distances = [];

    public Mesh Mesh { get; } = new() { Name = "Particles" };

    /// <summary>How far the largest picture stands out from its spot.</summary>
    public float Reach { get; private set; }

    public void Fill(ParticleEffect effect)
    {
        var particles = effect.Particles;
        Mesh.Clear();
        var matrix = effect.InWorld ? Matrix4x4.Identity : effect.Transform.WorldMatrix;
        Sort(particles, effect.Order, matrix);
        var scale = effect.InWorld ? 1 : effect.OwnScale;
        // Pictures that lie on the ground are lifted a little, so that it does not cut them.
        var lift = effect.Facing == Facing.Ground ? new Vector3(0, 0.01f, 0) : default;
        Reach = 0;
        for (var i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[order[i]];
            AddPicture(effect, particle, Vector3.Transform(particle.Position, matrix) + lift, scale);
        }
    }

    /// <summary>Puts the numbers of the particles into the order in which they are drawn.</summary>
    void Sort(Span<Particle> particles, ParticleOrder wanted, in Matrix4x4 matrix)
    {
        var count = particles.Length;
        if (order.Length < count) (order, distances) = (new int[count * 2], new float[count * 2]);
        for (var i = 0; i < count; i++) order[i] = wanted == ParticleOrder.OldestInFront ? count - 1 - i : i;
        if (wanted != ParticleOrder.NearestInFront || Camera.Drawing is not { } camera) return;
        var ahead = Vector3.TransformNormal(camera.Transform.Forward, Matrix4x4.Transpose(matrix));
        for (var i = 0; i < count; i++) distances[i] = -Vector3.Dot(particles[i].Position, ahead);
        Array.Sort(distances, order, 0, count);
    }

    void AddPicture(ParticleEffect effect, in Particle particle, Vector3 spot, float scale)
    {
        var age = particle.Age / particle.Life;
        var sprite = effect.Sprites.Length == 0 ? plain : effect.Sprites[PictureOf(effect, particle, age)];
        var height = particle.Size * scale * (effect.SizeOverLife?.At(age) ?? 1);
        Reach = Math.Max(Reach, height);
        var bounds = sprite.Bounds;
        var (sin, cos) = MathF.SinCos(particle.Angle * Maths.DegreesToRadians);
        var (right, up) = (new Vector2(cos, sin) * height / bounds.Height, new Vector2(-sin, cos) * height / bounds.Height);
        var flight = effect.InWorld ? particle.Velocity : effect.Transform.TransformDirection(particle.Velocity);
        var upInWorld = effect.Facing switch
        {
            Facing.Upright => Vector3.UnitY,
            Facing.Flight => flight.Normalised(),
            Facing.Ground => (flight with { Y = 0 }).Normalised() is var way && way.Near(default) ? Vector3.UnitZ : way,
            _ => default,
        };
        var rightInWorld = effect.Facing == Facing.Ground ? Vector3.Cross(Vector3.UnitY, upInWorld) : default;
        Colour colour = particle.Colour;
        if (effect.ColourOverLife is { } gradient) colour *= gradient.At(age);
        var corner = new Vertex(spot, upInWorld, default, colour) { Tangent = new(rightInWorld, 0), Uv2 = new(age, particle.Luck) };
        Mesh.AddQuad(Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(1, 0));

        Vertex Corner(float x, float y)
        {
            var at = bounds.PointAt(new(x, y));
            return corner with { Uv0 = sprite.UvArea.PointAt(new(x, y)), Uv1 = right * at.X + up * at.Y, Uv3 = new(x * 2 - 1, y * 2 - 1) };
        }
    }

    static int PictureOf(ParticleEffect effect, in Particle particle, float age)
    {
        var count = effect.Sprites.Length;
        return (int)((particle.Luck + age * effect.SpriteRounds) * count) % count;
    }
}
