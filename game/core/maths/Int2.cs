namespace Varnhold.Skerrywar;

/// <summary>Two whole numbers, such as a place in a flat grid.</summary>
public record struct Int2(int x, int y)
{
    public readonly int length => 2;

    public int this[int i]
    {
        readonly get => i switch { 0 => x, 1 => y, _ => throw new IndexOutOfRangeException() };
        set
        {
            if (i == 0) x = value;
            else if (i == 1) y = value;
            else throw new IndexOutOfRangeException();
        }
    }

    public static implicit operator Vector2(Int2 v) => new(v.x, v.y);

    public static Int2 operator +(Int2 a, Int2 b) => new(a.x + b.x, a.y + b.y);

    public static Int2 operator -(Int2 a, Int2 b) => new(a.x - b.x, a.y - b.y);

    public override readonly int GetHashCode() => x * 199 + y;

    public override readonly string ToString() => $"({x}, {y})";
}
