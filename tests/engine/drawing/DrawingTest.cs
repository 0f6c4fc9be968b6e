namespace Tests.Engine.Drawing;

/// <summary>An empty world and a screen in memory to draw it on.</summary>
public abstract class DrawingTest : WorldTest
{
    protected DrawingTest()
    {
        Screen.Close();    // if a test before could not
        Assert.True(Screen.Open("Test", 320, 200, offscreen: true));
    }

    public override void Dispose()
    {
        var error = Device.Current?.Gl.GetError();
        Screen.Close();
        Assert.Equal(0, (int)(error ?? 0));
        base.Dispose();
    }

    /// <summary>A shader with a text of the test's own, which may include the common part.</summary>
    internal static Shader Written(string name, string text)
    {
        var content = Content.Folder;
        var own = Directory.CreateTempSubdirectory();
        try
        {
            Directory.CreateDirectory(Path.Combine(own.FullName, "shaders"));
            File.Copy(Path.Combine(content, "shaders/common.glsl"), Path.Combine(own.FullName, "shaders/common.glsl"));
            File.WriteAllText(Path.Combine(own.FullName, "shaders", name + ".glsl"), text);
            Content.Folder = own.FullName;
            ShaderSource.Of(Shader.Named(name));   // read once for good
        }
        finally
        {
            Content.Folder = content;
            own.Delete(recursive: true);
        }
        return Shader.Named(name);
    }
}
