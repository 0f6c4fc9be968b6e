namespace Varnhold.Skerrywar;

/// <summary>Four whole numbers.</summary>
public record struct Int4(int x, int y, int z, int w)
{
    public readonly int length => 4;

    public int this[int i]
    {
        readonly get => i switch { 0 => x, 1 => y, 2 => z, 3 => w, _ => throw new IndexOutOfRangeException() };
        set
        {
            if (i == 0) x = value;
            else if (i == 1) y = value;
            else if (i == 2) z = value;
            else if (i == 3) w = value;
            else throw new IndexOutOfRangeException();
        }
    }

    public override readonly int GetHashCode() => x * 107 + y * 199 + z + w * 47;

    public override readonly string ToString() => $"({x}, {y}, {z}, {w})";
}
