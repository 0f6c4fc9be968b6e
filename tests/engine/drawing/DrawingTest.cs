using System.Runtime.CompilerServices;

namespace Tests.Drawing;

/// <summary>An empty world and a screen in memory to draw it on.</summary>
public abstract class DrawingTest : WorldTest
{
    protected DrawingTest() => Assert.True(Screen.Open("Test", 320, 200, offscreen: true));

    public override void Dispose()
    {
        var error = Device.Current?.Gl.GetError();
        Screen.Close();
        Assert.Equal(0, (int)(error ?? 0));
        base.Dispose();
    }

    /// <summary>Keeps a picture for people to look at, in <c>artifacts/</c> at the root of the repository.</summary>
    internal static void Save(Texture picture, string name, [CallerFilePath] string here = "")
    {
        var folder = Path.Combine(Path.GetDirectoryName(here)!, "../../../artifacts");
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.EncodePng());
    }
}
