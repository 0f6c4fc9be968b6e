namespace Engine;

/// <summary>Something in the world that cameras see while it is running.</summary>
public abstract class Renderer : Component
{
    PropertyBlock? properties;
    internal int slot;

    /// <summary>The materials, each of which draws the whole shape once.</summary>
    public Material[] Materials { get; set; } = [];

    /// <summary>The first material. Shared with others: compare it by identity, and change a copy.</summary>
    public Material? Material
    {
        get => Materials.Length > 0 ? Materials[0] : null;
        set
        {
            if (Material != value) Materials = value is null ? [] : [value];
        }
    }

    /// <summary>Among blended things, one with a higher order is drawn later, whatever the distance.</summary>
    public int SortingOrder { get; set; }

    /// <summary>The box that the renderer may cover in the world. Cameras that don't see it leave the renderer out.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Gives this renderer values of its own. They are copied now: later changes of the block don't count.</summary>
    public virtual void SetProperties(PropertyBlock? block)
    {
        if (block is null) properties = null;
        else if (!block.SameValues(properties)) (properties ??= new()).CopyValuesFrom(block);
    }

    /// <summary>Fills a block with the renderer's own values, to change some and set them again.</summary>
    public void GetProperties(PropertyBlock into)
    {
        into.ClearValues();
        if (properties is not null) into.CopyValuesFrom(properties);
    }

    private protected PropertyBlock OwnProperties => properties ??= new();

    internal PropertyBlock? Properties => properties;

    /// <summary>Hands over the shapes to draw in this frame.</summary>
    internal abstract void Submit(DrawQueue queue);

    private protected override void OnEntered() => Renderers.Add(this);

    private protected override void OnLeft() => Renderers.Remove(this);
}
