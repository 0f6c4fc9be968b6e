using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class GizmoShapesTests : WorldTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_pulled_towards_the_camera_keeps_its_place_in_the_picture(bool isOrthographic)
    {
        var camera = new Camera { Orthographic = isOrthographic, Target = new(200, 100) };
        var place = scene.Add(new SceneObject("Camera") { camera }).Transform;
        (place.Position, place.LocalEuler) = (new(1, 5, -4), new(40, 15, 0));
        var pull = GizmoShapes.CameraPullMatrix(camera);
        foreach (var point in (Vector3[])[new(0, 0, 0), new(2, 1, 3), new(-1, 0.5f, 2)])
        {
            var (before, after) = (camera.WorldToScreen(point), camera.WorldToScreen(Vector3.Transform(point, pull)));
            Assert.InRange(Vector2.Distance(before.XY(), after.XY()), 0, 0.05f);
            Assert.True(after.Z < before.Z);
        }
    }
}
