namespace Tests.Engine.Drawing;

public sealed class BrushTests
{
    static readonly Colour red = new(1, 0, 0), blue = new(0, 0, 1);

    [Fact]
    public void Shapes_stand_upright_where_they_were_painted()
    {
        var square = new Shape(Square(0, 0, 10), [.. Square(4, 4, 2).Reverse()]);    // with a hole
        var picture = PaintedPicture.Draw(new(-10, -10, 40, 30), density: 2, brush =>
        {
            brush.LineAround(square, distance: 5, width: 2, blue);
            brush.Fill(square, red);
            brush.Within(square.Grown(-1), () => brush.Fill(square, blue));
        });
        Assert.Equal((80, 60), (picture.Width, picture.Height));
        Assert.Equal(blue, At(15, 5));
        Assert.Equal(0, At(12.5f, 5).A);
        Assert.Equal(red, At(0.5f, 9.5f));
        Assert.Equal(blue, At(5, 2));
        Assert.Equal(0, At(5, 5).A);

        Colour At(float x, float y) => picture[(int)((x + 10) * 2), (int)((y + 10) * 2)];
    }

    static Vector2[] Square(float x, float y, float side) => [new(x, y), new(x + side, y), new(x + side, y + side), new(x, y + side)];
}
