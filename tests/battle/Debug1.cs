using Varnhold.Skerrywar;
namespace Tests.Battle;
static class Debug1
{
    public static string Describe(Agent agent, NavSpot spot)
    {
        var log = new System.Text.StringBuilder();
        for (var frame = 0; frame < 8; frame++)
        {
            var place = agent.navPos;
            var t = place.triangle!;
            log.AppendLine($"      at {place.position} tri {Array.IndexOf(t.mesh!.triangles, t)} w {place.weights} dir {agent.orderDirection} dist {agent.orderDistance} heading {agent.heading} hop {agent.body.hopState.isActive} speed {agent.speed}");
            if (frame == 0)
                for (var i = 0; i < 3; i++) { var v = t.vertices[i]; log.AppendLine($"         corner {v.position} border {v.isBorder} d {spot.distanceField.GetDistance(v)} dir {spot.distanceField.GetDirection(v)} neighbour {(t.neighbours[i] is null ? "none" : "yes")}"); }
            GameLoop.Frame(1 / 60.0);
        }
        return log.ToString();
    }
}
