using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the shores: each beach in a colour of its own, and ponds, where no ship can land, in black.</summary>
public sealed class BeachDebugger : Component
{
    static readonly Colour[] colours = [Palette.lamp, Palette.ember, Colour.White, Colour.Hex("7fd1e8"), Colour.Hex("b98fe0"),
        Colour.Hex("8fd06a")];

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true } mesh || mesh.GetAbove<Island>() is not { } island) return;
        foreach (var (i, beach) in island.beaches.beaches.Index())
        {
            var colour = IsPond(beach) ? Colour.Black : colours[i % colours.Length];
            foreach (var edge in beach.edges)
                DebugLines.Draw(mesh.Transform.TransformPoint(edge.VertexA.position), mesh.Transform.TransformPoint(edge.VertexB.position),
                    colour);
        }
    }

    /// <summary>Most ponds lie at the foot of a cliff, so that their shore is no ring.</summary>
    static bool IsPond(Beach beach) => beach.puddle
        || !beach.SampleSpots(0.5f).Any(static spot => Beaches.HasClearApproach(spot.position, spot.seaDirection, radius: 0.1f));
}
