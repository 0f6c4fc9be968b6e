namespace Varnhold;

/// <summary>A column of ground, told by how many storeys it has at its four corners.</summary>
/// <remarks>
/// As on a map: a lies south and west, b south and east, c north and west, d north and east. A corner of 1 has ground in
/// the middle of the lowest cell, one of 2 in the middle of the cell above it, and 0 is air or water.
/// </remarks>
readonly record struct Land(int a, int b, int c, int d)
{
    public int this[int corner] => corner switch { 0 => a, 1 => b, 2 => c, _ => d };

    public bool Has(int storeys) => a == storeys || b == storeys || c == storeys || d == storeys;

    public int Highest => Math.Max(Math.Max(a, b), Math.Max(c, d));

    Land Turned => new(b, d, a, c);

    Land Mirrored => new(b, a, d, c);

    /// <summary>All columns of corners from 0 to 2, each once: no two are equal when turned or mirrored.</summary>
    public static IEnumerable<Land> All()
    {
        var seen = new HashSet<Land>();
        for (var i = 0; i < 81; i++)
        {
            var land = new Land(i / 27, i / 9 % 3, i / 3 % 3, i % 3);
            if (seen.Contains(land)) continue;
            yield return land;
            foreach (var start in (Land[])[land, land.Mirrored])
            {
                var turned = start;
                for (var turn = 0; turn < 4; turn++, turned = turned.Turned) seen.Add(turned);
            }
        }
    }

    /// <summary>
    /// Whether only two corners that face each other are higher than this. Then either they touch in the middle, or the lower ones do.
    /// </summary>
    public bool IsSaddle(int storeys) => (a > storeys) == (d > storeys) && (b > storeys) == (c > storeys) && (a > storeys) != (b > storeys);

    /// <summary>
    /// The ways in which the corners can meet in the middle. Where only two that face each other
    /// are solid, there has to be a piece in which they touch, and one in which they don't.
    /// </summary>
    public bool[] Joints => IsSaddle(0) || IsSaddle(1) ? [true, false] : [true];

    /// <summary>Whether an edge runs from one side to the opposite one.</summary>
    public bool IsStraight => a == b && c == d || a == c && b == d;

    /// <summary>Whether one corner stands higher than the three others.</summary>
    public bool IsBulge
    {
        get
        {
            var highest = Highest;
            return (a == highest ? 1 : 0) + (b == highest ? 1 : 0) + (c == highest ? 1 : 0) + (d == highest ? 1 : 0) == 1;
        }
    }

    /// <summary>Whether two pieces of ground meet in the middle only, so that there is room for one soldier at a time.</summary>
    public bool IsPassage => a == 1 && d == 1 && b != 1 && c != 1 || b == 1 && c == 1 && a != 1 && d != 1;

    public override string ToString() => $"{a}{b}{c}{d}";
}
