using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The picture of the screen while it is painted. The window gets it when the frame is done, so it can be read at any time.</summary>
sealed class ScreenMemory(GL gl)
{
    readonly uint frame = gl.GenFramebuffer(), smooth = gl.GenFramebuffer();
    readonly uint colour = gl.GenRenderbuffer(), depth = gl.GenRenderbuffer(), smoothColour = gl.GenRenderbuffer();
    (int Width, int Height, int Samples) shape;

    /// <summary>Binds the frame for painting, after giving it the size of the screen. True when that made it a new one.</summary>
    public bool Paint()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        var wanted = (Math.Max(1, Screen.Width), Math.Max(1, Screen.Height), Screen.Samples);
        if (shape == wanted) return false;
        shape = wanted;
        var samples = (uint)Math.Min(shape.Samples, gl.GetInteger(GLEnum.MaxSamples));
        Attach(colour, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8, samples);
        Attach(depth, FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8, samples);
        if (samples > 0)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, smooth);
            Attach(smoothColour, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8, 0);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        }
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
        Paint();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        if (shape.Samples == 0) return;
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, smooth);
        CopyAll();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smooth);
    }

    public void CopyToWindow()
    {
        Read();
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        CopyAll();
    }

    void CopyAll()
    {
        gl.Disable(EnableCap.ScissorTest);
        gl.BlitFramebuffer(0, 0, shape.Width, shape.Height, 0, 0, shape.Width, shape.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }
}
