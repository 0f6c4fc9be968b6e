using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The picture of the screen while it is painted. The window gets it when the frame is done, so it can be read at any time.
/// </summary>
sealed unsafe class ScreenMemory(GL gl, bool isSeen)
{
    /// <summary>
    /// Draws the finished picture into the window. A blit would do the same, but without a graphics card the driver takes long to get ready
    /// for the first one.
    /// </summary>
    const string showing = """
        #ifdef VERTEX
        void main() { gl_Position = vec4(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1, 0, 1); }
        #else
        uniform sampler2D picture;
        out vec4 result;
        void main() { result = texelFetch(picture, ivec2(gl_FragCoord.xy), 0); }
        #endif
        """;

    readonly uint frame = gl.GenFramebuffer(), smooth = gl.GenFramebuffer();
    readonly uint picture = gl.GenTexture(), samples = gl.GenRenderbuffer(), depth = gl.GenRenderbuffer(),
        smoothDepth = gl.GenRenderbuffer();
    readonly uint program = ShaderProgram.Link(gl, "", showing, out _), noCorners = gl.GenVertexArray();
    (int Width, int Height, int Samples) shape;

    /// <summary>Whether something was painted since the samples were last made one colour a pixel.</summary>
    bool isStale;

    (int Width, int Height, int Samples) Wanted =>
        isSeen ? (Math.Max(1, Screen.Width), Math.Max(1, Screen.Height), Screen.IsPlain ? 0 : Screen.Samples) : (8, 8, Screen.Samples);

    /// <summary>Whether a pixel can be painted in parts.</summary>
    public bool HasSamples => shape.Samples > 0;

    /// <summary>Binds the frame for painting, after giving it the size of the screen. True when that made it a new one.</summary>
    /// <remarks>A menu that covers the world needs no samples, which take half the time: its shapes have smooth edges of their own.</remarks>
    public bool Paint()
    {
        var isNew = FitScreen();
        isStale = shape.Samples == 0 || !isSeen || !Canvases.HideWorld;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, isStale ? frame : smooth);
        return isNew;
    }

    bool FitScreen()
    {
        if (shape == Wanted) return false;
        shape = Wanted;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.BindTexture(TextureTarget.Texture2D, picture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)shape.Width,
            (uint)shape.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        var most = (uint)Math.Min(shape.Samples, gl.GetInteger(GLEnum.MaxSamples));
        if (most > 0)
        {
            Attach(samples, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8, most);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, smooth);
            Attach(smoothDepth, FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8, 0);
        }
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, picture, 0);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Attach(depth, FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8, most);
        return true;
    }

    void Attach(uint buffer, FramebufferAttachment place, InternalFormat format, uint samples)
    {
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)shape.Width, (uint)shape.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }

    /// <summary>Binds the finished picture for reading, one colour a pixel.</summary>
    public void Read()
    {
        if (!isStale && shape == Wanted && shape.Samples > 0)
        {
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smooth);
            return;
        }
        Paint();
        isStale = false;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        if (shape.Samples == 0) return;
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, smooth);
        gl.Disable(EnableCap.ScissorTest);
        gl.BlitFramebuffer(0, 0, shape.Width, shape.Height, 0, 0, shape.Width,
            shape.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smooth);
    }

    public void CopyToWindow(PixelRules rules)
    {
        Read();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)shape.Width, (uint)shape.Height);
        gl.Disable(EnableCap.ScissorTest);
        rules.Open();
        rules.Apply(new RenderState(Blend.None, Cull.None, Depth.Off, RenderState.Solid));
        rules.Apply((Stencil?)null);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, picture);
        gl.UseProgram(program);
        gl.BindVertexArray(noCorners);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}
