namespace Tests.Engine.Drawing;

public sealed class CornerConstantsTests : DrawingTest
{
    const string text = """
        #include "common.glsl"
        #pragma corners few
        uniform vec4 _Color = vec4(1);
        uniform float _Share = 0.5;    // stays as it is
        #ifdef VERTEX
        void main() { gl_Position = toScreen(toWorld(position)); }
        #else
        void main() { result = vec4(_Color.rgb * _Share, 1); }
        #endif
        """;

    [Fact]
    public void Pixels_see_the_constants_of_each_material()
    {
        var shader = Written("brings-constants", text);
        var square = new Sprite(Texture.White, new(0, 0, 1, 1), Vector2.Zero, 1).Mesh;
        var target = new RenderTexture(2, 1);
        var list = new DrawList();
        list.SetTarget(target).SetProjection(Matrix4x4.Identity, Maths.Orthographic(new(0, 0, 2, 1), -1, 1));
        foreach (var (x, colour) in ((int, Colour)[])[(0, new(1, 0, 0)), (1, new(0, 0.4f, 1))])
        {
            var material = new Material(shader);
            material.Set("_Color", colour);
            list.Draw(square, Matrix4x4.CreateTranslation(x, 0, 0), material);
        }
        list.Execute();
        Assert.Equal([new Colour32(128, 0, 0), new Colour32(0, 51, 128)], target.ReadBack().Pixels);
    }

    /// <summary>Where there is none, a shader is slow without a word.</summary>
    [Fact]
    public void There_is_room_for_the_constants_of_all_shaders_that_say_so()
    {
        var sources = Directory.GetFiles(Content.FullPath("shaders"), "*.glsl")
            .Select(static file => ShaderSource.Of(Shader.Named(Path.GetFileNameWithoutExtension(file))))
            .Where(static source => source.HasFewCorners);
        Assert.NotEmpty(sources);
        foreach (var source in sources)
        {
            ShaderProgram.LinkWithConstants(Device.Current!.Gl, "", source.Text, out var complaints);
            Assert.Equal("", complaints);
        }
    }
}
