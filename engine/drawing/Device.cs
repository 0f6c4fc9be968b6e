using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The graphics device: turns draw lists into pictures. It takes over what changed in meshes and textures when it needs them.
/// </summary>
sealed unsafe class Device
{
    static readonly int objectToWorld = Shader.Id("_ObjectToWorld"),
        viewProjection = Shader.Id("_ViewProjection"), view = Shader.Id("_View");
    static readonly int targetSize = Shader.Id("_TargetSize"), mainTexture = Shader.Id("_MainTex"), leastCover = Shader.Id("_LeastCover");

    /// <summary>Parts of the names that drivers have which need no graphics card.</summary>
    static readonly string[] processors = ["llvmpipe", "softpipe", "SwiftShader", "Software Renderer", "Basic Render Driver"];

    /// <summary>So many triangles are enough for a processor that paints to begin with them, while it gets to know the next ones.</summary>
    const int handful = 4000;

    static readonly Matrix4x4 wholeTarget = Maths.Orthographic(new(0, 0, 1, 1), -1, 1);
    static readonly Mesh wholeQuad = new Sprite(Texture.White, new(0, 0, 1, 1), Vector2.Zero, pixelsPerUnit: 1).Mesh;

    readonly ConditionalWeakTable<Mesh, MeshMemory> meshes = [];
    readonly ConditionalWeakTable<Texture, TextureMemory> textures = [];
    readonly ConcurrentQueue<DeviceMemory> abandoned = new();
    readonly ShaderPrograms programs;
    readonly PixelRules rules;
    readonly bool isSeen, isProcessor;
    readonly ScreenMemory screen;
    readonly DrawQueue queue;
    readonly DrawList cameraList = new();
    readonly PropertyBlock own = new();      // what the device itself tells the shaders
    readonly PropertyBlock copied = new();   // the texture that a copy is made of
    readonly HashSet<string> rehearsed = [];
    readonly RenderTexture stage = new(8, 8) { Name = "Rehearsal" };
    readonly Mesh speck = Speck();
    readonly Material plainCopy = new(Shader.Named("copy"));
    RenderTexture? target;
    (int Width, int Height) size;
    Rect viewport;
    Rect? scissor;
    Matrix4x4 projected = Matrix4x4.Identity;

    /// <summary>Triangles that were drawn into the present target since the device last had to begin.</summary>
    int waiting;

    /// <param name="globals">The values and keywords that hold for all that it draws.</param>
    /// <param name="isSeen">Whether it draws the screen. Else a small picture stands for it.</param>
    public Device(GL gl, GlobalShaderValues globals, bool isSeen = true)
    {
        Gl = gl;
        Globals = globals;
        this.isSeen = isSeen;
        isProcessor = IsProcessor(gl);
        programs = new(gl, globals);
        rules = new(gl);
        screen = new(gl, isSeen);
        queue = new(this);
    }

    /// <summary>The device that draws; null while the game runs without a screen.</summary>
    public static Device? Current { get; internal set; }

    public GL Gl { get; }

    public GlobalShaderValues Globals { get; }

    /// <summary>Whether there is no graphics card, and the processor has to paint.</summary>
    public static bool IsProcessor(GL gl) =>
        gl.GetStringS(StringName.Renderer) is var name && Array.Exists(processors, part => name.Contains(part, StringComparison.Ordinal));

    public int LongestSide => Gl.GetInteger(GetPName.MaxTextureSize);

    public void Execute(DrawList list)
    {
        while (abandoned.TryDequeue(out var memory)) memory.Free();
        SetTarget(null);
        SetProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        foreach (ref readonly var command in list.Commands)
        {
            switch (command.Order)
            {
                case DrawList.Order.Target: SetTarget(command.Target); break;
                case DrawList.Order.Viewport: SetViewport(command.Area!.Value); break;
                case DrawList.Order.Projection: SetProjection(command.Matrix, command.Projection); break;
                case DrawList.Order.Scissor: SetScissor(command.Area); break;
                case DrawList.Order.Clear: Clear(command.Colour, command.Depth); break;
                case DrawList.Order.Draw: Draw(command); break;
                case DrawList.Order.Copy: Copy(command); break;
            }
        }
    }

    /// <summary>Draws what a camera sees into its part of its target.</summary>
    public void Draw(Camera camera)
    {
        var (view, projection) = (camera.View, camera.Projection);
        var sight = new Sight(view * projection * Enlarged(camera.Part));
        queue.Begin(camera.Transform.Position, camera.Transform.Forward);
        foreach (var renderer in Renderers.All)
            if ((camera.Layers >> renderer!.Object.Layer & 1) != 0 && sight.Reaches(renderer.Bounds)) renderer.Submit(queue);

        var area = camera.PixelArea;
        Vector2 from = area.PointAt(camera.Part.Min), to = area.PointAt(camera.Part.Max);
        var part = Rect.Between(new(MathF.Floor(from.X), MathF.Floor(from.Y)), new(MathF.Ceiling(to.X), MathF.Ceiling(to.Y)));
        cameraList.Reset();
        cameraList.SetTarget(camera.Target).SetViewport(area).SetScissor(part);
        if (camera.Clear != CameraClear.Nothing) cameraList.Clear(camera.Clear == CameraClear.Colour ? camera.Background : null);
        cameraList.SetProjection(view, projection);
        queue.Record(cameraList, camera.Replacement);
        Execute(cameraList);
    }

    /// <summary>Makes a part of a picture as large as the whole.</summary>
    static Matrix4x4 Enlarged(Rect part) => Matrix4x4.CreateTranslation(new(Vector2.One - 2 * part.Centre, 0))
        * Matrix4x4.CreateScale(1 / part.Width, 1 / part.Height, 1);

    /// <summary>Whether it has drawn with the shader of a material, as that is now.</summary>
    public bool Knows(Material material) => programs.Know(material);

    /// <summary>Whether this was rehearsed.</summary>
    public bool Knows(Role role) => rehearsed.Contains(role.Look);

    /// <summary>Draws as the screen will, but nothing that could be seen; to a texture as well, as the mirror of the sea is.</summary>
    public void Rehearse(Role role)
    {
        if (!rehearsed.Add(role.Look)) return;
        foreach (var into in (RenderTexture?[])[null, stage])
        {
            Execute(new DrawList().SetTarget(into).Draw(speck, Matrix4x4.Identity, role.Material));
            if (!isSeen) programs.Forget();    // some drivers keep only what they make first of a shader
        }
    }

    static Mesh Speck()
    {
        var speck = new Mesh { Name = "Speck" };
        for (var i = 0; i < 3; i++) speck.Add(default(Vertex));
        speck.AddTriangle(0, 1, 2);
        return speck;
    }

    void SetTarget(RenderTexture? wanted)
    {
        target = wanted;
        waiting = 0;
        size = wanted is null ? (Screen.Width, Screen.Height) : (wanted.Width, wanted.Height);
        var isNew = wanted is null ? screen.Paint() : MemoryOf(wanted).Paint(wanted);
        own.Set(leastCover, wanted is null && screen.HasSamples ? 0 : 0.5f);
        SetScissor(null);
        if (isNew) Clear(Colour.Clear, depth: true);
        SetViewport(new(0, 0, size.Width, size.Height));
    }

    void SetViewport(Rect pixels)
    {
        viewport = pixels;
        Gl.Viewport((int)pixels.X, (int)pixels.Y, (uint)pixels.Width, (uint)pixels.Height);
        own.Set(targetSize, new Vector4(pixels.Width, pixels.Height, 1 / pixels.Width, 1 / pixels.Height));
    }

    void SetScissor(Rect? pixels)
    {
        scissor = pixels;
        if (pixels is { } area)
        {
            Gl.Enable(EnableCap.ScissorTest);
            Gl.Scissor((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);
        }
        else Gl.Disable(EnableCap.ScissorTest);
    }

    void SetProjection(in Matrix4x4 from, in Matrix4x4 projection)
    {
        projected = from * projection;
        own.Set(view, from);
        own.Set(viewProjection, projected);
    }

    void Clear(Colour? colour, bool depth)
    {
        var what = depth ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0;
        if (colour is { } c)
        {
            what |= ClearBufferMask.ColorBufferBit;
            Gl.ClearColor(c.R, c.G, c.B, c.A);
        }
        rules.Open();
        Gl.Clear(what);
    }

    void Draw(in DrawList.Command command)
    {
        var (mesh, material) = (command.Mesh!, command.Material!);
        var count = command.IndexCount < 0 ? mesh.IndexCount - command.FirstIndex : command.IndexCount;
        if (count <= 0) return;
        own.Set(objectToWorld, command.Matrix);
        var program = programs.Of(material, command.Shader);
        program.Use(this, own, command.Properties, material);
        // A copy covers its whole target, whatever the depth buffer says.
        rules.Apply(command.Order == DrawList.Order.Copy ? program.State with { Depth = Depth.Off } : program.State);
        rules.Apply(material.Stencil);
        var paints = !material.IsInvisible;
        Gl.ColorMask(paints, paints, paints, paints);
        Gl.FrontFace(command.Matrix.GetDeterminant() < 0 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        MemoryOf(mesh).Use(mesh);
        Gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(command.FirstIndex * sizeof(int)));
        if (isSeen) DrawStatistics.Count(count / 3);
        waiting += count / 3;
        if (!isProcessor || waiting < handful) return;
        Gl.Flush();
        waiting = 0;
    }

    /// <summary>Copies a texture over a target, and leaves the present target and view as they were.</summary>
    void Copy(in DrawList.Command command)
    {
        var (target, viewport, scissor, projected) = (this.target, this.viewport, this.scissor, this.projected);
        SetTarget(command.Target);
        own.Set(viewProjection, wholeTarget);
        copied.Set(mainTexture, command.Source);
        Draw(new DrawList.Command
        {
            Order = DrawList.Order.Copy, Mesh = wholeQuad, Matrix = Matrix4x4.Identity,
            Material = command.Material ?? plainCopy, Properties = copied, IndexCount = -1,
        });
        SetTarget(target);
        SetViewport(viewport);
        SetScissor(scissor);
        own.Set(viewProjection, projected);
    }

    /// <summary>How a material's shapes get into the picture.</summary>
    public RenderState StateOf(Material material) => programs.Of(material).State;

    /// <summary>
    /// Puts a texture where a shader reads it. One that is being painted into, or never was, can't be read: it counts as clear.
    /// </summary>
    internal void Bind(Texture? texture, int unit)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        texture ??= Texture.White;
        var unreadable = texture == target || texture is RenderTexture && !textures.TryGetValue(texture, out _);
        if (unreadable || texture.Width == 0 || texture.Height == 0) texture = Texture.Transparent;
        MemoryOf(texture).Use(texture);
    }

    /// <param name="source">The texture to read; null for the screen.</param>
    public void ReadPixels(RenderTexture? source, int x, int y, Texture into)
    {
        if (source is null) screen.Read();
        else if (!textures.TryGetValue(source, out _)) return;
        else SetTarget(source);
        fixed (Colour32* pixels = into.Pixels)
            Gl.ReadPixels(x, y, (uint)into.Width, (uint)into.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        into.Changed();
    }

    /// <summary>Brings the finished picture into the window.</summary>
    public void ShowScreen() => screen.CopyToWindow(rules);

    /// <summary>Brings the lower left part of a picture into the window that is the present one, as large as that is.</summary>
    public void CopyToWindow(RenderTexture picture, int width, int height, int windowWidth, int windowHeight)
    {
        if (!textures.TryGetValue(picture, out var memory)) return;
        memory.Paint(picture);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        Gl.Disable(EnableCap.ScissorTest);
        rules.Open();
        Gl.BlitFramebuffer(0, 0, width, height, 0, 0, windowWidth, windowHeight,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    public void Forget(Texture texture)
    {
        if (!textures.Remove(texture, out var memory)) return;
        memory.Free();
        GC.SuppressFinalize(memory);
    }

    internal void Abandon(DeviceMemory memory) => abandoned.Enqueue(memory);

    /// <summary>
    /// Lets go of all meshes and textures. Those that outlive the device would keep it, and with it everything that it drew last.
    /// </summary>
    public void Close()
    {
        meshes.Clear();
        textures.Clear();
    }

    MeshMemory MemoryOf(Mesh mesh) => meshes.TryGetValue(mesh, out var memory) ? memory : meshes.GetValue(mesh, _ => new(this));

    TextureMemory MemoryOf(Texture texture) =>
        textures.TryGetValue(texture, out var memory) ? memory : textures.GetValue(texture, _ => new(this));
}
