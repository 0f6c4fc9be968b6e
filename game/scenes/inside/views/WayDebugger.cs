namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the ways from everywhere on the island to one place: the house, ship or spot that is nearest to the pointer.</summary>
public sealed class WayDebugger : Component
{
    const float goalRadius = 0.2f;

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } || !LevelCamera.HasInstance) return;
        var pointer = LevelCamera.Instance.Camera.ScreenRay(Controllers.Mouse.Position);
        if (!Physics.Raycast(pointer, out var hit, layers: GameLayers.modules.mask)) return;
        var places = island.Object.AllBelow<NavSpot>().Select(static spot => (spot.endPointPosition, spot.distanceField))
            .Concat(island.village.houses.Select(static house => (house.Transform.TransformPoint(house.doorPoint), house.distanceField)))
            .Concat(island.Object.AllBelow<SquadEvacuationLocation>().Where(static ship => ship.distanceField is not null)
                .Select(static ship => (ship.endPointPosition, ship.distanceField)));
        var (goal, field) = places.MinBy(place => Vector3.DistanceSquared(place.Item1, hit.Point));
        if (field is null) return;
        GizmoShapes.DrawCircle(goal, goalRadius, 16, Colour.White);
        field.DrawDebug();
    }
}
