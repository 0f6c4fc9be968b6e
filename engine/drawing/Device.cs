using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The graphics device: turns draw lists into pictures. It takes over what changed in meshes and textures when it needs them.</summary>
sealed unsafe class Device
{
    static readonly int objectToWorld = Shader.Id("_ObjectToWorld"), viewProjection = Shader.Id("_ViewProjection"), view = Shader.Id("_View");
    static readonly int targetSize = Shader.Id("_TargetSize"), mainTexture = Shader.Id("_MainTex");
    static readonly Matrix4x4 wholeTarget = Maths.Orthographic(new(0, 0, 1, 1), -1, 1);
    static readonly Mesh wholeQuad = new Sprite(Texture.White, new(0, 0, 1, 1), Vector2.Zero, pixelsPerUnit: 1).Mesh;

    readonly ConditionalWeakTable<Mesh, MeshMemory> meshes = [];
    readonly ConditionalWeakTable<Texture, TextureMemory> textures = [];
    readonly ConditionalWeakTable<Material, Variant> variants = [];
    readonly Dictionary<(Shader, string), ShaderProgram> programs = [];
    readonly ConcurrentQueue<DeviceMemory> abandoned = new();
    readonly ScreenMemory screen;
    readonly DrawQueue queue;
    readonly DrawList cameraList = new();
    readonly PropertyBlock own = new();   // what the device itself tells the shaders
    readonly Material plainCopy = new(Shader.Named("copy"));
    RenderTexture? target;
    (int Width, int Height) size;
    Rect viewport;
    Rect? scissor;
    Matrix4x4 projected = Matrix4x4.Identity;

    /// <summary>The program that a material was last drawn with, and what it depended on.</summary>
    sealed class Variant
    {
        public ShaderProgram? program;
        public Shader? shader;
        public int keywordsVersion, globalsVersion;
    }

    public Device(GL gl)
    {
        Gl = gl;
        screen = new(gl);
        queue = new(this);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
    }

    /// <summary>None while the game runs without a screen.</summary>
    public static Device? Current { get; internal set; }

    public GL Gl { get; }

    public int LargestTexture => Gl.GetInteger(GetPName.MaxTextureSize);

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
        var sight = new Sight(view * projection);
        queue.Begin(camera.Transform.Position, camera.Transform.Forward);
        foreach (var renderer in Renderers.All)
            if ((camera.Layers >> renderer!.Object.Layer & 1) != 0 && sight.Reaches(renderer.Bounds)) renderer.Submit(queue);

        var area = camera.PixelArea;
        cameraList.Reset();
        cameraList.SetTarget(camera.Target).SetViewport(area).SetScissor(area);
        if (camera.Clear != CameraClear.Nothing) cameraList.Clear(camera.Clear == CameraClear.Colour ? camera.Background : null);
        cameraList.SetProjection(view, projection);
        queue.Record(cameraList, camera.Replacement);
        Execute(cameraList);
    }

    void SetTarget(RenderTexture? wanted)
    {
        target = wanted;
        size = wanted is null ? (Screen.Width, Screen.Height) : (wanted.Width, wanted.Height);
        var isNew = wanted is null ? screen.Paint() : MemoryOf(wanted).Paint(wanted);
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
        Switch(EnableCap.ScissorTest, pixels is not null);
        if (pixels is { } area) Gl.Scissor((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);
    }

    void SetProjection(in Matrix4x4 from, in Matrix4x4 projection)
    {
        projected = from * projection;
        own.Set(view, from);
        own.Set(viewProjection, projected);
    }

    void Clear(Colour? colour, bool depth)
    {
        ClearBufferMask mask = 0;
        if (colour is { } c)
        {
            mask |= ClearBufferMask.ColorBufferBit;
            Gl.ColorMask(true, true, true, true);
            Gl.ClearColor(c.R, c.G, c.B, c.A);
        }
        if (depth)
        {
            mask |= ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
            Gl.DepthMask(true);
            Gl.StencilMask(0xFF);
        }
        Gl.Clear(mask);
    }

    void Draw(in DrawList.Command command)
    {
        var count = command.IndexCount < 0 ? command.Mesh!.IndexCount - command.FirstIndex : command.IndexCount;
        if (count <= 0) return;
        own.Set(objectToWorld, command.Matrix);
        var program = ProgramOf(command.Material!, command.Shader ?? command.Material!.Shader);
        program.Use(this, own, command.Properties, command.Material!);
        Apply(program.State);
        Apply(command.Material!.Stencil);
        var paints = !command.Material.IsInvisible;
        Gl.ColorMask(paints, paints, paints, paints);
        Gl.FrontFace(command.Matrix.GetDeterminant() < 0 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        MemoryOf(command.Mesh!).Use(command.Mesh!);
        Gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(command.FirstIndex * sizeof(int)));
        DrawStatistics.Count(count / 3);
    }

    /// <summary>Leaves target and view as they were.</summary>
    void Copy(in DrawList.Command command)
    {
        var (target, viewport, scissor, projected) = (this.target, this.viewport, this.scissor, this.projected);
        SetTarget(command.Target);
        own.Set(viewProjection, wholeTarget);
        copied.Set(mainTexture, command.Source);
        Draw(new DrawList.Command { Mesh = wholeQuad, Matrix = Matrix4x4.Identity, Material = command.Material ?? plainCopy, Properties = copied, IndexCount = -1 });
        SetTarget(target);
        SetViewport(viewport);
        SetScissor(scissor);
        own.Set(viewProjection, projected);
    }

    readonly PropertyBlock copied = new();

    public RenderState StateOf(Material material) => ProgramOf(material, material.Shader).State;

    ShaderProgram ProgramOf(Material material, Shader shader)
    {
        var variant = variants.GetOrCreateValue(material);
        if (variant.shader == shader && variant.keywordsVersion == material.KeywordsVersion && variant.globalsVersion == Shader.Globals.KeywordsVersion)
            return variant.program!;
        var source = ShaderSource.Of(shader);
        var keywords = source.Matching(material.Keywords, Shader.Globals.Keywords);
        var key = (shader, string.Join(' ', keywords));
        if (!programs.TryGetValue(key, out var program)) programs[key] = program = ShaderProgram.Compile(Gl, source, keywords);
        (variant.program, variant.shader) = (program, shader);
        (variant.keywordsVersion, variant.globalsVersion) = (material.KeywordsVersion, Shader.Globals.KeywordsVersion);
        return program;
    }

    void Apply(RenderState state)
    {
        Switch(EnableCap.Blend, state.Blend != Blend.None);
        var (source, under) = state.Blend switch
        {
            Blend.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
            Blend.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            Blend.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
        };
        // The picture's own opacity grows by what is painted over it, whatever the colours do.
        Gl.BlendFuncSeparate(source, under, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);

        Switch(EnableCap.CullFace, state.Cull != Cull.None);
        Gl.CullFace(state.Cull == Cull.Front ? TriangleFace.Front : TriangleFace.Back);

        Switch(EnableCap.DepthTest, state.Depth != Depth.Off);
        Gl.DepthFunc(DepthFunction.Lequal);
        Gl.DepthMask(state.Depth == Depth.On);
    }

    void Apply(Stencil? stencil)
    {
        Switch(EnableCap.StencilTest, stencil is not null);
        if (stencil is not { } s) return;
        Gl.StencilFunc(s.Test switch
        {
            StencilTest.Equal => StencilFunction.Equal,
            StencilTest.NotEqual => StencilFunction.Notequal,
            StencilTest.LessOrEqual => StencilFunction.Lequal,
            _ => StencilFunction.Always,
        }, s.Value, s.ReadMask);
        Gl.StencilMask(s.WriteMask);
        Gl.StencilOp(StencilOp.Keep, StencilOp.Keep, s.Write switch
        {
            StencilWrite.Replace => StencilOp.Replace,
            StencilWrite.Increase => StencilOp.Incr,
            StencilWrite.Decrease => StencilOp.Decr,
            _ => StencilOp.Keep,
        });
    }

    void Switch(EnableCap what, bool on)
    {
        if (on) Gl.Enable(what);
        else Gl.Disable(what);
    }

    /// <summary>Puts a texture where a shader reads it. What is being painted, or was never, can't be read: it counts as clear.</summary>
    internal void Bind(Texture? texture, int unit)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        texture ??= Texture.White;
        if (texture.Width == 0 || texture.Height == 0 || texture == target || texture is RenderTexture && !textures.TryGetValue(texture, out _)) texture = Texture.Transparent;
        MemoryOf(texture).Use(texture);
    }

    /// <param name="source">None: the screen.</param>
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
    public void ShowScreen() => screen.CopyToWindow();

    public void Forget(Texture texture)
    {
        if (!textures.Remove(texture, out var memory)) return;
        memory.Free();
        GC.SuppressFinalize(memory);
    }

    internal void Abandon(DeviceMemory memory) => abandoned.Enqueue(memory);

    MeshMemory MemoryOf(Mesh mesh) => meshes.TryGetValue(mesh, out var memory) ? memory : meshes.GetValue(mesh, _ => new(this));

    TextureMemory MemoryOf(Texture texture) => textures.TryGetValue(texture, out var memory) ? memory : textures.GetValue(texture, _ => new(this));
}
