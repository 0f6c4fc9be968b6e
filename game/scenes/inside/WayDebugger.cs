namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the ways to one place from everywhere on the island: to the house, ship or squad's place that the pointer is nearest to.</summary>
public sealed class WayDebugger : Component
{
    const float fromCorner = 0.1f, fromMiddle = 0.2f;

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } mesh || !LevelCamera.HasInstance) return;
        var pointer = LevelCamera.Instance.Camera.ScreenRay(Controllers.Mouse.Position);
        if (!Physics.Raycast(pointer, out var hit, layers: GameLayers.modules.mask)) return;
        var places = island.Object.AllBelow<NavSpot>().Select(static spot => (spot.endPointPosition, spot.distanceField))
            .Concat(island.village.houses.Select(static house => (house.Transform.TransformPoint(house.doorPoint), house.distanceField)))
            .Concat(island.Object.AllBelow<SquadEvacuationLocation>().Where(static ship => ship.distanceField is not null)
                .Select(static ship => (ship.endPointPosition, ship.distanceField)));
        var (goal, field) = places.MinBy(place => Vector3.DistanceSquared(place.Item1, hit.Point));
        if (field is null) return;
        GizmoShapes.DrawCircle(goal, fromMiddle, 16, Colour.White);
        foreach (var vertex in mesh.vertices) Line(vertex.position, field.GetDirection(vertex) * fromCorner);
        foreach (var triangle in mesh.triangles)
            Line(triangle.CentrePos.position, field.SampleDirection(triangle.CentrePos) * fromMiddle);

        void Line(Vector3 from, Vector3 way) =>
            DebugLines.Draw(mesh.Transform.TransformPoint(from), mesh.Transform.TransformPoint(from + way), Colour.White);
    }
}
