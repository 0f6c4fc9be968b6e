namespace Engine;

/// <summary>Recorded orders for the graphics device. Can be run again and again, and without a device does nothing.</summary>
public sealed class DrawList
{
    internal enum Order : byte { Target, Viewport, Projection, Scissor, Clear, Draw, Copy }

    internal struct Command
    {
        public Order Order;
        public Mesh? Mesh;
        public Material? Material;
        public Shader? Shader;   // in place of the material's
        public PropertyBlock? Properties;
        public Texture? Source;
        public RenderTexture? Target;
        public Matrix4x4 Matrix, Projection;
        public Rect? Area;
        public Colour? Colour;
        public bool Depth;
        public int FirstIndex, IndexCount;
    }

    readonly List<Command> commands = [];
    readonly List<PropertyBlock> taken = [];   // kept for the next recording
    int takenCount;

    internal ReadOnlySpan<Command> Commands => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(commands);

    /// <summary>Where the following orders paint: a texture, or the screen (null). The viewport becomes all of it.</summary>
    public DrawList SetTarget(RenderTexture? target) => Add(new() { Order = Order.Target, Target = target });

    /// <summary>Sets the part of the target to paint on, in pixels from its lower left corner.</summary>
    public DrawList SetViewport(Rect pixels) => Add(new() { Order = Order.Viewport, Area = pixels });

    public DrawList SetProjection(Matrix4x4 view, Matrix4x4 projection) =>
        Add(new() { Order = Order.Projection, Matrix = view, Projection = projection });

    /// <summary>Paints only inside a rectangle, in pixels of the target, until it is set to null.</summary>
    public DrawList SetScissor(Rect? pixels) => Add(new() { Order = Order.Scissor, Area = pixels });

    public DrawList Clear(Colour? colour, bool depth = true) => Add(new() { Order = Order.Clear, Colour = colour, Depth = depth });

    /// <param name="properties">Copied now: later changes don't count.</param>
    public DrawList Draw(Mesh mesh, Matrix4x4 matrix, Material material,
        PropertyBlock? properties = null, int firstIndex = 0, int indexCount = -1)
    {
        return Add(new()
        {
            Order = Order.Draw, Mesh = mesh, Matrix = matrix, Material = material,
            Properties = properties is null ? null : Take(properties),
            FirstIndex = firstIndex, IndexCount = indexCount,
        });
    }

    PropertyBlock Take(PropertyBlock properties)
    {
        if (takenCount == taken.Count) taken.Add(new());
        var copy = taken[takenCount++];
        copy.CopyValuesFrom(properties);
        return copy;
    }

    /// <summary>Fills a whole target from a texture, through a material if there is one; it finds the texture as "_MainTex".</summary>
    public DrawList Copy(Texture source, RenderTexture? target, Material? through = null) =>
        Add(new() { Order = Order.Copy, Source = source, Target = target, Material = through });

    public void Reset()
    {
        commands.Clear();
        takenCount = 0;
    }

    public void Execute() => Device.Current?.Execute(this);

    internal DrawList Add(in Command command)
    {
        commands.Add(command);
        return this;
    }
}
