using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The pixels of a texture on the device; for one that is painted into, also its frame with depth and stencil.</summary>
sealed unsafe class TextureMemory : DeviceMemory
{
    /// <summary>The last of the smaller versions. Its pixels stand for 64 by 64 of the picture's: nothing is drawn smaller.</summary>
    const int smallest = 6;

    readonly uint texture;
    uint frame, depth;
    int version;
    (int, int, bool) size;
    (TextureFilter, TextureWrap)? sampling;
    bool mipmapsStale;

    public TextureMemory(Device device) : base(device) => texture = gl.GenTexture();

    /// <summary>Binds the texture for reading, with what changed since the last time.</summary>
    public void Use(Texture source)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        // Drivers that know of the smaller versions make room for them at once, and needn't move the picture later.
        if (sampling != (source.Filter, source.Wrap)) SetSampling(source);
        if (source is not RenderTexture && version != source.Version) Upload(source);
        if (mipmapsStale)
        {
            gl.GenerateMipmap(TextureTarget.Texture2D);
            mipmapsStale = false;
        }
    }

    /// <summary>Binds the frame for painting. True when it is a new one, still without a picture.</summary>
    public bool Paint(RenderTexture target)
    {
        mipmapsStale = target.HasMipmaps;
        var isNew = frame == 0;
        if (isNew) frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        if (isNew) Allocate(target);
        return isNew;
    }

    void Upload(Texture source)
    {
        version = source.Version;
        var (firstRow, rows) = source.TakeStaleRows();
        var isNew = size != (source.Width, source.Height, source.IsHalved);
        if (isNew) (firstRow, rows) = (0, source.Height);
        size = (source.Width, source.Height, source.IsHalved);
        var (pixels, width, height) = (source.Pixels, source.Width, source.Height);
        if (source.IsHalved)
        {
            pixels = Texture.Halve(pixels, width, height);
            (width, height, firstRow, rows) = (width / 2, height / 2, 0, height / 2);
        }
        Upload(0, pixels.AsSpan(firstRow * width, rows * width), width, firstRow, rows, isNew);
        if (source.HasMipmaps) UploadSmaller(pixels, width, height, firstRow, firstRow + rows, isNew);
        source.DropPixels();
    }

    /// <summary>Renews only the rows that changed, since the sheets of pictures are large. All rows, if the texture is new.</summary>
    /// <remarks>A processor that paints takes many times as long when the driver makes them.</remarks>
    void UploadSmaller(ReadOnlySpan<Colour32> pixels, int width, int height, int firstRow, int endRow, bool isNew)
    {
        const int step = 1 << smallest;    // rows that go into one of the smallest version
        firstRow -= firstRow % step;
        var rows = Math.Min((endRow + step - 1) / step * step, height) - firstRow;
        pixels = pixels.Slice(firstRow * width, rows * width);
        for (var level = 1; level <= smallest && (width > 1 || height > 1); level++)
        {
            pixels = Texture.Halve(pixels, width, rows);
            (width, height, firstRow, rows) = (Math.Max(1, width / 2), Math.Max(1, height / 2), firstRow / 2, Math.Max(1, rows / 2));
            Upload(level, pixels, width, firstRow, rows, isNew);
        }
    }

    /// <param name="isNew">Whether these are all rows of a version that the device doesn't have yet.</param>
    void Upload(int level, ReadOnlySpan<Colour32> pixels, int width, int firstRow, int rows, bool isNew)
    {
        fixed (Colour32* first = pixels)
        {
            if (isNew)
                gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)rows, 0,
                    PixelFormat.Rgba, PixelType.UnsignedByte, first);
            else
                gl.TexSubImage2D(TextureTarget.Texture2D, level, 0, firstRow, (uint)width, (uint)rows,
                    PixelFormat.Rgba, PixelType.UnsignedByte, first);
        }
    }

    void Allocate(RenderTexture target)
    {
        var half = target.Format == TargetFormat.RgbaHalf;
        gl.BindTexture(TextureTarget.Texture2D, texture);
        SetSampling(target);
        gl.TexImage2D(TextureTarget.Texture2D, 0, half ? InternalFormat.Rgba16f : InternalFormat.Rgba8,
            (uint)target.Width, (uint)target.Height, 0,
            PixelFormat.Rgba, half ? PixelType.HalfFloat : PixelType.UnsignedByte, null);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        if (!target.HasDepth) return;
        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)target.Width, (uint)target.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer,
            FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, depth);
    }

    void SetSampling(Texture source)
    {
        sampling = (source.Filter, source.Wrap);
        var near = source.Filter == TextureFilter.Point ? TextureMagFilter.Nearest : TextureMagFilter.Linear;
        var far = (source.Filter, source.HasMipmaps) switch
        {
            (TextureFilter.Point, false) => TextureMinFilter.Nearest,
            (TextureFilter.Point, true) => TextureMinFilter.NearestMipmapNearest,
            (_, false) => TextureMinFilter.Linear,
            _ => TextureMinFilter.LinearMipmapLinear,
        };
        var wrap = source.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)near);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, smallest);
    }

    public override void Free()
    {
        gl.DeleteTexture(texture);
        if (frame != 0) gl.DeleteFramebuffer(frame);
        if (depth != 0) gl.DeleteRenderbuffer(depth);
    }
}
