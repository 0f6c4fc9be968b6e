using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>
/// Draws what the game knows of the place under the pointer: its triangle, how near each corner is, and the ways to the people of both
/// sides, with a line to whom they lead.
/// </summary>
public sealed class NavPosDebugger : Component
{
    public enum GizmoMode
    {
        /// <summary>The triangle alone.</summary>
        None = 0,

        /// <summary>How much each corner counts there, as the filled part of a pole.</summary>
        BarycentricCoordinates = 1,

        /// <summary>The same, with a line from each corner to the place.</summary>
        BarycentricStrings = 2,

        /// <summary>How far the place lies from each corner towards the side across from it.</summary>
        BarycentricVectors = 3,

        TriFlowEnglish = 4,
        TriFlowViking = 5,
    }

    const float poleHeight = 0.5f, ball = 0.02f;

    static readonly Colour[] corners = [Colour.Hex("ff6060"), Colour.Hex("60e070"), Colour.Hex("70a0ff")];

    /// <summary>What is drawn beside the triangle.</summary>
    public static GizmoMode[] gizmoModes = [GizmoMode.BarycentricStrings, GizmoMode.TriFlowEnglish, GizmoMode.TriFlowViking];

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } mesh || !LevelCamera.HasInstance) return;
        var pointer = LevelCamera.Instance.Camera.ScreenRay(Controllers.Mouse.Position);
        if (!Physics.Raycast(pointer, out var hit, layers: GameLayers.modules.mask)) return;
        var place = new NavPos(mesh, hit.Point, isWorldPoint: true, heightWeight: 1);
        if (place.triangle is not { } triangle) return;

        for (var i = 0; i < 3; i++)
            DebugLines.Draw(World(triangle.vertices[i].position), World(triangle.vertices[(i + 1) % 3].position), Colour.White);
        foreach (var mode in gizmoModes)
        {
            if (mode >= GizmoMode.TriFlowEnglish) DrawWays(mode == GizmoMode.TriFlowEnglish ? island.playerFaction : island.enemyFaction);
            else
                for (var i = 0; i < 3 && mode != GizmoMode.None; i++) DrawCorner(mode, i);
        }

        Vector3 World(Vector3 point) => mesh.Transform.TransformPoint(point);

        void DrawCorner(GizmoMode mode, int i)
        {
            var (corner, at, weight) = (World(triangle.vertices[i].position), place.worldPosition, place.weights[i]);
            if (mode == GizmoMode.BarycentricVectors)
            {
                var across = triangle.edgeNormals[i] * triangle.altitudes[i];
                var passed = World(triangle.ProjectOnto(triangle.vertices[i].position - across * (1 - weight)));
                DebugLines.Draw(corner, passed, corners[i]);
                DebugLines.Draw(passed, at, corners[i]);
                GizmoShapes.DrawBall(passed, ball, corners[i]);
                return;
            }
            if (mode == GizmoMode.BarycentricStrings) DebugLines.Draw(corner, at, corners[i]);
            else DebugLines.Draw(corner, corner + Vector3.UnitY * poleHeight, Palette.ink);
            DebugLines.Draw(corner, corner + Vector3.UnitY * weight * poleHeight, corners[i]);
        }

        void DrawWays(Faction faction)
        {
            if (faction.FlowField is not { } field) return;
            var (colour, at) = (GizmoShapes.ColourOf(faction), place.worldPosition);
            DebugLines.Draw(at, at + field.GetDirection(place), colour);
            if (field.GetData(place).agent is { } nearest) DebugLines.Draw(at, nearest.GetCentre(), colour.WithAlpha(0.5f));
            for (var i = 0; i < 3; i++)
            {
                var vertex = triangle.vertices[i];
                var corner = World(vertex.position);
                DebugLines.Draw(corner, corner + field.GetDirection(vertex), colour.WithAlpha(0.7f));
                if (field.GetData(vertex).agent is { } whom) DebugLines.Draw(corner, whom.GetCentre(), colour.WithAlpha(0.25f));
            }
        }
    }
}
