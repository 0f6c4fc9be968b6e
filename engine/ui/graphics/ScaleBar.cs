namespace Engine;

/// <summary>Shows an amount as on a ruler: a pill, filled from the left and cut by ticks.</summary>
public sealed class ScaleBar : Graphic
{
    /// <summary>0 to 1.</summary>
    public float Amount
    {
        get;
        set => Write(ref field, Math.Clamp(value, 0, 1));
    }

    /// <summary>Parts between the ticks; 1 for none.</summary>
    public int Parts
    {
        get;
        set => Write(ref field, value);
    } = 1;

    /// <summary>Width of the line along the rim.</summary>
    public float Line
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>Width of the ticks.</summary>
    public float Tick
    {
        get;
        set => Write(ref field, value);
    }

    public Colour LineColour
    {
        get;
        set => Write(ref field, value);
    } = Colour.Black;

    /// <summary>What the amount covers; the rest shows the graphic's own colour.</summary>
    public Colour FillColour
    {
        get;
        set => Write(ref field, value);
    } = Colour.White;

    protected override Material StandardMaterial => RoundedBox.Shape;

    protected override void Fill(Mesh mesh)
    {
        var bar = RectTransform.Rect;
        var inside = bar.Grown(-Line / 2);
        mesh.AddRoundedBox(inside, RoundedBox.Round, Colour);
        mesh.AddRoundedBox(inside, RoundedBox.Round, FillColour, upTo: Amount);
        for (var i = 1; i < Parts; i++)
            mesh.AddRoundedBox(new(inside.X + inside.Width * i / Parts - Tick / 2, inside.Y, Tick, inside.Height), 0, LineColour);
        if (Line > 0) mesh.AddRoundedBox(bar, RoundedBox.Round, LineColour, Line);
    }
}
