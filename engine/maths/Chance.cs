namespace Engine;

/// <summary>Random numbers whose state can be kept. The game draws from <see cref="Main"/>; a worker thread makes its own.</summary>
public sealed class Chance
{
    /// <summary>The game's own generator, for the main thread only.</summary>
    public static Chance Main { get; } = new(Environment.TickCount);

    /// <summary>Everything a generator remembers.</summary>
    public readonly record struct Memory(uint A, uint B, uint C, uint D);

    uint a, b, c, d;

    public Chance(int seed) => Seed(seed);

    public Memory State
    {
        get => new(a, b, c, d);
        set => (a, b, c, d) = (value.A, value.B, value.C, value.D);
    }

    public void Seed(int seed)
    {
        var mix = (ulong)(uint)seed;
        a = Split(ref mix);
        b = Split(ref mix);
        c = Split(ref mix);
        d = Split(ref mix);
    }

    static uint Split(ref ulong state)
    {
        var z = state += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return (uint)((z ^ (z >> 31)) >> 32);
    }

    uint Next()
    {
        var result = BitOperations.RotateLeft(b * 5, 7) * 9;
        var t = b << 9;
        c ^= a;
        d ^= b;
        b ^= c;
        a ^= d;
        c ^= t;
        d = BitOperations.RotateLeft(d, 11);
        return result;
    }

    /// <summary>A number from 0 to 1, both included.</summary>
    public float Float() => (Next() >> 8) / (float)0xFFFFFF;

    /// <summary>A number between two others, both included.</summary>
    public float Float(float from, float to) => from + (to - from) * Float();

    /// <summary>From <paramref name="from"/> up to but without <paramref name="to"/>. The whole int range works.</summary>
    public int Int(int from, int to)
    {
        if (to == from) return from;
        var span = (ulong)((long)to - from);
        if (to < from) throw new ArgumentOutOfRangeException(nameof(to), $"No number lies from {from} up to {to}");
        return (int)(from + (long)(Next() * span >> 32));
    }

    public int Int(int to) => Int(0, to);

    public bool Bool(float probability = 0.5f) => Float() < probability;

    public Vector3 OnUnitSphere()
    {
        var y = Float(-1, 1);
        var angle = Float() * MathF.Tau;
        var r = MathF.Sqrt(Math.Max(0, 1 - y * y));
        return new(r * MathF.Cos(angle), y, r * MathF.Sin(angle));
    }

    public Vector3 InUnitSphere() => OnUnitSphere() * MathF.Cbrt(Float());

    public Vector2 OnUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(Float() * MathF.Tau);
        return new(cos, sin);
    }

    public Vector2 InUnitDisc() => OnUnitCircle() * MathF.Sqrt(Float());
}
