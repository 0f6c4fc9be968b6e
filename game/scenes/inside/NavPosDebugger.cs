namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>
/// Draws what the game knows of the place under the pointer: its triangle, how near each corner is, and the ways to the people of both
/// sides, with a line to whom they lead.
/// </summary>
public sealed class NavPosDebugger : Component
{
    const float poleHeight = 0.5f;

    static readonly Colour[] corners = [Colour.Hex("ff6060"), Colour.Hex("60e070"), Colour.Hex("70a0ff")];

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } mesh || !LevelCamera.HasInstance) return;
        var pointer = LevelCamera.Instance.Camera.ScreenRay(Controllers.Mouse.Position);
        if (!Physics.Raycast(pointer, out var hit, layers: GameLayers.modules.mask)) return;
        var place = new NavPos(mesh, hit.Point, isWorldPoint: true, heightWeight: 1);
        if (place.triangle is not { } triangle) return;

        var (at, weights) = (place.worldPosition, place.weights);
        for (var i = 0; i < 3; i++)
        {
            var (corner, next) = (World(triangle.vertices[i]), World(triangle.vertices[(i + 1) % 3]));
            DebugLines.Draw(corner, next, Colour.White);
            DebugLines.Draw(corner, at, corners[i]);
            DebugLines.Draw(corner, corner + Vector3.UnitY * weights[i] * poleHeight, corners[i]);
        }
        foreach (var faction in (Faction[])[island.playerFaction, island.enemyFaction])
        {
            if (faction.FlowField is not { } field) continue;
            var colour = GizmoShapes.ColourOf(faction);
            DebugLines.Draw(at, at + field.GetDirection(place), colour);
            if (field.GetData(place).agent is { } nearest) DebugLines.Draw(at, nearest.GetCentre(), colour.WithAlpha(0.5f));
            for (var i = 0; i < 3; i++)
            {
                var (corner, ofCorner) = (World(triangle.vertices[i]), field.GetData(triangle.vertices[i]));
                DebugLines.Draw(corner, corner + field.GetDirection(triangle.vertices[i]), colour.WithAlpha(0.7f));
                if (ofCorner.agent is { } whom) DebugLines.Draw(corner, whom.GetCentre(), colour.WithAlpha(0.25f));
            }
        }

        Vector3 World(NavVertex vertex) => mesh.Transform.TransformPoint(vertex.position);
    }
}
