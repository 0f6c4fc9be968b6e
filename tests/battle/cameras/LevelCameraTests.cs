using Tests.UI;
using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class LevelCameraTests : WorldTest
{
    readonly IslandGameplayManager manager;
    readonly LevelCamera camera;
    readonly CameraLimiter limiter;

    public LevelCameraTests()
    {
        (Screen.Width, Screen.Height) = (1280, 720);
        scene.Add(SmallBattle.Build());
        manager = SmallBattle.Begin();
        camera = manager.levelCamera;
        limiter = camera.Get<CameraLimiter>()!;
        Frames();
    }

    [Fact]
    public void A_battle_begins_with_the_whole_island_in_the_frame()
    {
        Assert.Equal((45, 30), (Maths.Round(camera.Yaw), Maths.Round(camera.GetPitch())));
        Assert.Equal(16, camera.GetViewWidth(), 1e-4f);
        foreach (var yaw in (float[])[45, 145, 235])
        {
            camera.Yaw = yaw;
            foreach (var corner in (Vector3[])[new(4, 0, 4), new(-4, 0, -4), new(4, 0, -4), new(-3.5f, 3, 3.5f)])
            {
                var place = camera.Camera.WorldToViewport(corner);
                Assert.True(place is { X: > 0.02f and < 0.98f, Y: > 0.02f and < 0.95f }, $"{corner} at {place}");
            }
        }
    }

    [Fact]
    public void On_a_tall_screen_the_island_stands_in_the_middle_not_at_the_lower_edge()
    {
        (Screen.Width, Screen.Height) = (480, 800);
        Frames(2);
        Assert.InRange(camera.Camera.WorldToViewport(new(0, 1, 0)).Y, 0.4f, 0.6f);
    }

    [Fact]
    public void The_height_range_holds_for_every_yaw()
    {
        var slope = MathF.Tan(30 * Maths.DegreesToRadians);
        Assert.Equal(limiter.GetHeightRange(0, out var low, out var high), high - low);
        Assert.Equal(1 - MathF.Sqrt(32) * slope, low, 1e-4f);
        Assert.Equal(3 + MathF.Sqrt(2 * 3.5f * 3.5f) * slope, high, 1e-4f);
        Assert.Equal(18, limiter.MaxWidth);
        Assert.Equal(8, limiter.FitWidth);
    }

    [Fact]
    public void At_the_end_the_island_is_framed_and_the_player_can_only_look()
    {
        var zoomer = camera.Get<CameraZoomer>()!;
        zoomer.ZoomTo(8);
        Frames(120);
        camera.FrameIsland(mode: 1, reservedFraction: 0.15f);
        zoomer.StepZoom(-5);
        zoomer.Pinch(default, new(100, 0));
        Frames(200);
        limiter.GetHeightRange(1, out var low, out var high);
        Assert.Equal(Math.Max(7, high - low) * camera.Camera.Aspect / (0.85f * WorldConstants.viewStretch), camera.GetViewWidth(), 0.02f);
        Assert.Equal((low + high) / 2, camera.PanPosition.Y, 0.01f);

        camera.PanPosition = new(1, 50, 2);
        Assert.Equal((1, 2), (camera.PanPosition.X, camera.PanPosition.Z));
        Assert.Equal((low + high) / 2, camera.PanPosition.Y, 0.01f);
        zoomer.zoomLocked = false;
        zoomer.ZoomTo(8);
        SmallBattle.Begin();
        Assert.False(camera.HeightLocked || zoomer.zoomLocked);
        Frames(60);
        Assert.Equal(16, camera.GetViewWidth(), 1e-4f);    // the next one has its own width
    }

    [Fact]
    public void Slow_motion_brings_the_view_nearer_but_a_pause_does_not()
    {
        var size = camera.Camera.OrthographicSize;
        Time.Scale = 0.5f;
        Frames(120);
        Assert.Equal(0.975f * size, camera.Camera.OrthographicSize, 1e-3f);
        Time.Scale = 0;
        Frames(120);
        Assert.Equal(size, camera.Camera.OrthographicSize, 1e-3f);
    }

    [Fact]
    public void The_island_stands_in_the_middle_of_what_is_left_of_the_screen()
    {
        camera.SetScreenRect(new(0.5f, 0, 0.5f, 1));
        Assert.Equal(0.75f, camera.Camera.WorldToViewport(default).X, 1e-4f);
        camera.KeepInSight(new(4, 0, -4));
        Frames(10);
        Assert.NotEqual(default, camera.rootPanTransform.Position);
        SmallBattle.Begin();
        Frames(10);
        Assert.Equal(default, camera.rootPanTransform.Position);
        Assert.Equal(0.5f, camera.Camera.WorldToViewport(default).X, 1e-4f);
    }

    [Fact]
    public void Players_can_do_without_blood()
    {
        Profile.settings.showBlood = false;
        try
        {
            Profile.settings.Apply(false);
            Assert.Equal(0, camera.Camera.Layers & GameLayers.blood.mask);
        }
        finally { Profile.settings.showBlood = true; }
        Profile.settings.Apply(false);
        Assert.NotEqual(0, camera.Camera.Layers & GameLayers.blood.mask);
    }

    [Fact]
    public void The_last_who_claims_the_ears_has_them()
    {
        var ears = new ClaimableAudioListener();
        scene.Add(new SceneObject("Ears") { ears });
        Component a = Place(1), b = Place(2), boss = Place(3);
        ClaimableAudioListener.Claim(a, priority: false);
        ClaimableAudioListener.Claim(b, priority: false);
        ClaimableAudioListener.Claim(a, priority: false);
        Assert.Equal(2, Heard());
        ClaimableAudioListener.Claim(boss, priority: true);
        Assert.Equal(3, Heard());
        boss.Object.Destroy();
        Assert.Equal(2, Heard());
        ClaimableAudioListener.Release(b);
        Assert.Equal(1, Heard());
        ClaimableAudioListener.Release(a);
        camera.Enabled = false;
        Assert.Equal(1, Heard());

        Component Place(float x)
        {
            var place = scene.Add(new SceneObject("Place"));
            place.Transform.Position = new(x, 0, 0);
            return place.Transform;
        }

        float Heard()
        {
            Frames();
            return ears.Transform.Position.X;
        }
    }

    [Fact]
    public void Flat_figures_face_the_camera_and_look_where_they_go()
    {
        var figure = new Billboard { flipWithCamera = true };
        var body = new SceneObject("Body") { new SceneObject("Figure") { figure } };
        figure.Transform.LocalScale = new(2, 1, 1);
        scene.Add(body);
        Assert.Equal(2.309401f, figure.Transform.LocalScale.Y, 1e-5f);

        var right = camera.Camera.Transform.Right;
        Assert.Equal("right right left left right", string.Join(' ', new[] { 1, -0.05f, -0.2f, 0.05f, 0.2f }.Select(Head)));
        Assert.Equal(camera.Yaw, figure.Transform.Euler.Y, 0.01f);

        string Head(float toTheRight)
        {
            body.Transform.Rotation = Maths.LookRotation(right * toTheRight
                + camera.Camera.Transform.Forward.Flatten().Normalised() * MathF.Sqrt(1 - toTheRight * toTheRight));
            Frames();
            var isRight = figure.facingRight;
            Frames(8);
            Assert.Equal(isRight ? 2 : -2, figure.Transform.LocalScale.X);
            return isRight ? "right" : "left";
        }
    }
}
