using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Tells the device how shapes get into the picture, but only what differs from the last shape.</summary>
sealed class PixelRules(GL gl)
{
    RenderState? state;
    Stencil? stencil;
    bool stencilKnown;

    public void Apply(RenderState wanted)
    {
        if (state == wanted) return;
        state = wanted;
        Switch(EnableCap.Blend, wanted.Blend is not (Blend.None or Blend.Coverage));
        Switch(EnableCap.SampleAlphaToCoverage, wanted.Blend == Blend.Coverage);
        Switch(EnableCap.SampleAlphaToOne, wanted.Blend == Blend.Coverage);
        var (source, under) = wanted.Blend switch
        {
            Blend.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
            Blend.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            Blend.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
        };
        // The picture's own opacity grows by what is painted over it, whatever the colours do.
        gl.BlendFuncSeparate(source, under, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);

        Switch(EnableCap.CullFace, wanted.Cull != Cull.None);
        gl.CullFace(wanted.Cull == Cull.Front ? TriangleFace.Front : TriangleFace.Back);

        Switch(EnableCap.DepthTest, wanted.Depth != Depth.Off);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(wanted.Depth == Depth.On);
    }

    public void Apply(Stencil? wanted)
    {
        if (stencilKnown && stencil == wanted) return;
        (stencil, stencilKnown) = (wanted, true);
        Switch(EnableCap.StencilTest, wanted is not null);
        if (wanted is not { } s) return;
        gl.StencilFunc(s.Test switch
        {
            StencilTest.Equal => StencilFunction.Equal,
            StencilTest.NotEqual => StencilFunction.Notequal,
            StencilTest.LessOrEqual => StencilFunction.Lequal,
            _ => StencilFunction.Always,
        }, s.Value, s.ReadMask);
        gl.StencilMask(s.WriteMask);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, s.Write switch
        {
            StencilWrite.Replace => StencilOp.Replace,
            StencilWrite.Increase => StencilOp.Incr,
            StencilWrite.Decrease => StencilOp.Decr,
            _ => StencilOp.Keep,
        });
    }

    /// <summary>Lets every pixel through, as clearing needs it.</summary>
    public void Open()
    {
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.StencilMask(0xFF);
        (state, stencilKnown) = (null, false);
    }

    void Switch(EnableCap what, bool on)
    {
        if (on) gl.Enable(what);
        else gl.Disable(what);
    }
}
