namespace Engine;

/// <summary>Smooth noise without a beginning or an end.</summary>
public static class Noise
{
    static readonly byte[] order = MakeOrder();

    static byte[] MakeOrder()
    {
        var values = Enumerable.Range(0, 256).Select(i => (byte)i).ToArray();
        var chance = new Chance(1066);
        for (var i = 255; i > 0; i--)
        {
            var j = chance.Int(i + 1);
            (values[i], values[j]) = (values[j], values[i]);
        }
        return [.. values, .. values];
    }

    /// <summary>Perlin noise in the plane, 0 to 1 and around one half; exactly one half at whole numbers.</summary>
    public static float At(float x, float y)
    {
        var floorX = MathF.Floor(x);
        var floorY = MathF.Floor(y);
        var column = (int)floorX & 255;
        var row = (int)floorY & 255;
        x -= floorX;
        y -= floorY;
        var u = Fade(x);
        var v = Fade(y);
        int left = order[column] + row, right = order[column + 1] + row;
        var value = float.Lerp(
            float.Lerp(Slope(order[left], x, y), Slope(order[right], x - 1, y), u),
            float.Lerp(Slope(order[left + 1], x, y - 1), Slope(order[right + 1], x - 1, y - 1), u), v);
        return Math.Clamp(0.5f + value * 0.7071f, 0, 1);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    static float Slope(byte hash, float x, float y) => (hash & 7) switch
    {
        0 => x,
        1 => -x,
        2 => y,
        3 => -y,
        4 => (x + y) * 0.7071f,
        5 => (x - y) * 0.7071f,
        6 => (y - x) * 0.7071f,
        _ => (-x - y) * 0.7071f,
    };
}
