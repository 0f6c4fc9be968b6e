/*
 * Draws a rule set's marker and its module sets' boxes as debug lines, anew at each update.
 * OnUpdate draws the rings and, while isSelected holds, hands each setting to Show. Boxes are
 * given in the space of their module set, so DrawBox takes their corners through that transform.
 */
namespace Varnhold;

/// <summary>Shows a rule set in the library: a ball at its own place, and lines from there to the boxes of its sets of modules.</summary>
public sealed class RuleSetBehaviour : Component
{
    const float ball = 1, faint = 0.3f;

    public Colour color = new(1, 0.92f, 0.016f);
    public RuleSet ruleSet = new();

    /// <summary>Whether the sets are shown as well.</summary>
    public bool isSelected = true;

    protected override void OnUpdate()
    {
        var bright = new Colour(2 * color.R, 2 * color.G, 2 * color.B, Math.Min(2 * color.A, 1));
        for (var axis = 0; axis < 3; axis++) DrawRing(axis, bright);
        if (isSelected)
            foreach (var setting in ruleSet.ruleSettings) Show(setting);
    }

    void Show(RuleSet.RuleSettings setting)
    {
        var colour = setting.overrideMode == ModuleSet.DefaultState.Disabled ? Colour.Hex("ff0000") : color;
        var set = setting.moduleSet.Transform;
        foreach (var box in setting.moduleSet.boxes)
        {
            DrawBox(box, set, colour.WithAlpha(faint));
            var floor = FloorOf(box);
            // The clamp works in the set's own space, where the floor lies along the axes, and so
            // finds the floor's nearest point there.
            var here = set.InverseTransformPoint(Transform.Position);
            DebugLines.Draw(set.TransformPoint(Vector3.Clamp(here, floor.Min, floor.Max)), Transform.Position, colour);
            DrawBox(floor, set, colour);
        }
    }

    /// <summary>
    /// With centre height 2 and half height 1, the floor lies at height 1 and is flat.
    /// </summary>
    public static Box FloorOf(Box box) =>
        new(box.Centre with { Y = box.Min.Y }, box.HalfSize with { Y = 0 });

    static void DrawBox(Box box, Transform space, Colour colour)
    {
        // Bits 1, 2 and 4 of a corner choose its X, Y and Z side. Drawing only from the end whose
        // bit is clear gives each edge once: 0 to 1, not 1 to 0.
        for (var corner = 0; corner < 8; corner++)
            for (var side = 1; side < 8; side <<= 1)
                if ((corner & side) == 0) DebugLines.Draw(Corner(corner), Corner(corner | side), colour);

        Vector3 Corner(int i) => space.TransformPoint(new(
            (i & 1) == 0 ? box.Min.X : box.Max.X, (i & 2) == 0 ? box.Min.Y : box.Max.Y, (i & 4) == 0 ? box.Min.Z : box.Max.Z));
    }

    /// <summary>Three rings look like a ball.</summary>
    void DrawRing(int axis, Colour colour)
    {
        const int pieces = 24;
        for (var i = 0; i < pieces; i++) DebugLines.Draw(At(i), At(i + 1), colour);

        Vector3 At(int piece)
        {
            var (sin, cos) = MathF.SinCos(piece * MathF.Tau / pieces);
            return Transform.Position + ball
                * (axis switch { 0 => new(0, sin, cos), 1 => new Vector3(sin, 0, cos), _ => new(sin, cos, 0) });
        }
    }
}
