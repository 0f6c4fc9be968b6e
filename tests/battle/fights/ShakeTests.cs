using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class ShakeTests : WorldTest
{
    [Fact]
    public void The_view_shakes_at_once_and_is_quiet_after_a_second()
    {
        var shaken = new SceneObject("Shaken");
        var shaker = new CameraShaker { shakeTransform = shaken.Transform };
        scene.Add(new SceneObject("Rig") { shaker, shaken });
        CameraShaker.AddShake(0.5f);
        CameraShaker.AddShake(0.5f);    // both together stay just below the strongest
        var furthest = 0f;
        for (var i = 0; i < 30; i++)
        {
            Frames();
            furthest = Math.Max(furthest, shaken.Transform.LocalPosition.Length());
        }
        Assert.InRange(furthest, 0.005f, 0.15f);
        Frames(40);
        Assert.Equal(Vector3.Zero, shaken.Transform.LocalPosition);
    }
}
