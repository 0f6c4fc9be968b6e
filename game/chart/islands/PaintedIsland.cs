namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the picture of an island, as clear or as dark as its fate says.</summary>
public sealed class PaintedIsland : Graphic
{
    static readonly Material island = new(Shader.Named("chart-island"), "Island on the chart");

    public PaintedIsland() => CatchesPointer = false;

    [NotCloned]
    public IslandPicture? picture
    {
        get;
        set
        {
            field = value;
            MarkAllDirty();
        }
    }

    /// <summary>Units of the chart for a cell of the island.</summary>
    public float scale
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>How much the island is lost in the sea's colour: 1 where one can't sail yet.</summary>
    public float mist
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>How dark it is: 1 where the raiders rule.</summary>
    public float night
    {
        get;
        set => Write(ref field, value);
    }

    public override Texture? MainTexture => picture?.texture;

    protected override Material StandardMaterial => island;

    protected override void Fill(Mesh mesh)
    {
        if (picture is null) return;
        var growth = scale / picture.scale;
        mesh.AddRectangle(new(picture.area.Min * growth, picture.area.Size * growth), new(0, 0, 1, 1), Colour);
        foreach (ref var vertex in mesh.Vertices) vertex.Uv1 = new(mist, night);
    }
}
