using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>
/// Draws where ships come in: the water that each needs for its way and for its berth, as boxes whose height is time. Ships of a minute
/// have all colours of the rainbow, in the order in which they start.
/// </summary>
public sealed class LandingDebugger : Component
{
    const float minute = 60, ball = 0.15f;

    protected override void OnUpdate()
    {
        if (IslandGameplayManager.Instance.currentIsland.Target is not { } island) return;
        foreach (var landing in island.Object.AllBelow<Landing>(inactive: true))
        {
            if (!landing.placed) continue;
            var colour = Colour.FromHsv(landing.startTime / minute % 1, 0.7f, 1);
            foreach (var box in landing.timeBoxes) Draw(box, colour);
            DebugLines.Draw(landing.approach.start, landing.position, colour);
            GizmoShapes.DrawBall(landing.position, ball, colour);
        }
    }

    static void Draw(in TimeBox box, Colour colour)
    {
        for (var corner = 0; corner < 8; corner++)
            for (var axis = 1; axis < 8; axis *= 2)
                if ((corner & axis) == 0) DebugLines.Draw(box.Corner(corner), box.Corner(corner | axis), colour);
    }
}
