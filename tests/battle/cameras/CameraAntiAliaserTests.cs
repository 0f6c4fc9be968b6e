using Tests.UI;
using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class CameraAntiAliaserTests : Engine.Drawing.DrawingTest
{
    [Fact]
    public void Shows_the_same_picture_with_softer_edges()
    {
        var roof = new Mesh();
        roof.AddQuad(new(new(-4, 0, -4)), new(new(-4, 1, 4)), new(new(4, 2, 4)), new(new(4, 0, -4)));
        scene.Add(new SceneObject("Roof") { new MeshRenderer(roof, new Material(Shader.Named("plain"))) });
        scene.Add(SmallBattle.Build());
        SmallBattle.Begin();
        var settings = Profile.settings;
        Texture plain = Take(UserSettings.AntiAliasing.None),
            smooth = Take(UserSettings.AntiAliasing.AACamera), after = Take(UserSettings.AntiAliasing.None);
        Assert.Equal(2, plain.Pixels.Distinct().Count());
        Assert.InRange(smooth.Pixels.Distinct().Count(), 4, 6);
        Assert.InRange(plain.Pixels.Zip(smooth.Pixels, (a, b) => Math.Abs(a.R - b.R)).Average(), 0.05, 2);
        Assert.Equal(plain.Pixels, after.Pixels);
        DebugLines.Visible = true;
        DebugLines.Draw(new(-3, 2, 0), new(3, 2, 0), Colour.Hex("ff0000"), seconds: 0.04f);    // three frames, and none of the next test
        DebugLines.Visible = false;
        Assert.Contains(Take(UserSettings.AntiAliasing.AACamera).Pixels, static pixel => pixel.R > pixel.G + 50);
        var picture = new RenderTexture(80, 45);
        LevelCamera.Instance.Camera.Draw(picture);
        Assert.NotEqual(1, picture.ReadBack().Pixels.Distinct().Count());    // as the pause menu asks for

        Texture Take(UserSettings.AntiAliasing level)
        {
            settings.antiAliasingLevel = level;
            settings.Apply(false);
            Frames(3);
            return Screen.Capture();
        }
    }

    public override void Dispose()
    {
        Profile.settings.antiAliasingLevel = UserSettings.AntiAliasing.MSAA8x;
        Screen.Samples = 0;
        base.Dispose();
    }
}
