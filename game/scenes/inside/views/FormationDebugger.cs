namespace Varnhold.Skerrywar;

/// <summary>
/// Draws all formations that a squad can take, in the air over the island: from left to right for 1 to 24 people, from row to row for the
/// four ways to face, on broad ground and on deep ground. Each place has a ring, the first one a yellow one, and a line runs through them in
/// order.
/// </summary>
public sealed class FormationDebugger : Component
{
    const int most = 24;
    const float spacing = 0.5f, slotSize = 0.08f, ringRadius = 0.025f, arrowLength = 0.1f, height = 1;

    static readonly Vector3[] grounds = [new(0.8f, 1, 1), new(1, 1, 0.8f)];
    static readonly Colour yellow = Colour.Hex("ffe040");

    protected override void OnUpdate()
    {
        for (var ground = 0; ground < grounds.Length; ground++)
        {
            var right = Vector3.UnitX;
            for (var side = 0; side < 4; side++, right = new(right.Z, 0, -right.X))
                for (var count = 1; count <= most; count++)
                {
                    var formation = new FormationGrid(count, new(default, grounds[ground] / 2), right);
                    Draw(new((count - most / 2f) * spacing, height, (side + 4 * ground - 3.5f) * spacing), formation, count, right);
                }
        }
    }

    static void Draw(Vector3 middle, FormationGrid formation, int count, Vector3 right)
    {
        var reach = Vector3.Zero;
        for (var i = 0; i < count; i++)
        {
            var slot = formation.SlotOffset(i) * slotSize;
            reach = Vector3.Max(reach, Vector3.Abs(slot));
            GizmoShapes.DrawCircle(middle + slot, ringRadius, 8, i == 0 ? yellow : Colour.White);
            if (i > 0) DebugLines.Draw(middle + formation.SlotOffset(i - 1) * slotSize, middle + slot, yellow);
        }
        reach += new Vector3(slotSize / 2, 0, slotSize / 2);
        var edge = Vector3.Dot(reach, Vector3.Abs(right)) * right;
        DebugLines.Draw(middle + edge, middle + edge + right * arrowLength, Colour.White);
        Vector3 corner = reach, other = reach with { X = -reach.X };
        ReadOnlySpan<Vector3> outline = [corner, other, -corner, -other, corner];
        for (var i = 1; i < outline.Length; i++)
            DebugLines.Draw(middle + outline[i - 1], middle + outline[i], Colour.White.WithAlpha(0.2f));
    }
}
