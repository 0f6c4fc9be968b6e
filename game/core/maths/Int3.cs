namespace Varnhold.Skerrywar;

/// <summary>Three whole numbers, such as a cell of the island's grid: x right, y up, z forward.</summary>
public record struct Int3(int x, int y, int z)
{
    public readonly int length => 3;

    public int this[int i]
    {
        readonly get => i switch { 0 => x, 1 => y, 2 => z, _ => throw new IndexOutOfRangeException() };
        set
        {
            if (i == 0) x = value;
            else if (i == 1) y = value;
            else if (i == 2) z = value;
            else throw new IndexOutOfRangeException();
        }
    }

    public static implicit operator Vector3(Int3 v) => new(v.x, v.y, v.z);

    /// <summary>Cuts off what is behind the point: −1.9 becomes −1.</summary>
    public static explicit operator Int3(Vector3 v) => new((int)v.X, (int)v.Y, (int)v.Z);

    public static Int3 operator +(Int3 a, Int3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    public static Int3 operator -(Int3 a, Int3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public static Int3 operator -(Int3 v) => new(-v.x, -v.y, -v.z);

    public static Int3 operator *(Int3 v, int by) => new(v.x * by, v.y * by, v.z * by);

    public override readonly int GetHashCode() => x * 107 + y * 199 + z;

    public override readonly string ToString() => $"({x}, {y}, {z})";
}
