using Varnhold.Skerrywar;

namespace Bench.Fights;

/// <summary>The ground of a fight: spots for the defenders, and the places where raiders land, near and far from there.</summary>
sealed record Battleground(string Name, NavSpot[] Posts, NavPos Landing, NavPos FarLanding)
{
    /// <summary>The least and the greatest length of the raiders' way to the first post.</summary>
    const float near = 2.5f, far = 4.5f;

    /// <summary>The length of that way from the far landing.</summary>
    const float fromAfar = 7;

    const float aStorey = 0.7f;

    public static Battleground[] FindAll(Island island)
    {
        var spots = island.navSpotter.spots;
        return
        [
            Find("level ground", static (post, foe) => -Math.Abs(Height(post) - Height(foe))
                + Math.Min(post.navPos.edgeDistance, 1) + Math.Min(foe.navPos.edgeDistance, 1)),
            Find("stair's top", static (post, foe) => Rise(post, foe) + 0.3f * Math.Min(post.navPos.edgeDistance, 1)),
            Find("stair's foot", static (post, foe) => Rise(foe, post) + 0.3f * Math.Min(post.navPos.edgeDistance, 1)),
            Find("beach", static (post, foe) => -3 * Height(post) - 3 * Height(foe) + Math.Min(post.navPos.edgeDistance, 1)),
            Find("water's edge", static (post, foe) => -3 * Height(post) - 3 * Height(foe)
                - 2 * foe.navPos.edgeDistance + Math.Min(post.navPos.edgeDistance, 1)),
        ];

        static float Height(NavSpot spot) => spot.Transform.Position.Y;

        // How much higher one spot lies than another, for spots that are one storey apart.
        static float Rise(NavSpot above, NavSpot below) => Height(above) - Height(below) is > aStorey and < 1.3f ? 2 : 0;

        Battleground Find(string name, Func<NavSpot, NavSpot, float> score)
        {
            var (post, foe) = (from a in spots
                               from b in spots
                               let way = b.distanceField.GetDistance(a.vertex)
                               where way is > near and < far
                               orderby score(a, b) - 0.1f * way descending
                               select (a, b)).First();
            var second = spots.Where(s => s != post)
                .MinBy(s => post.distanceField.GetDistance(s.vertex) - 0.3f * foe.distanceField.GetDistance(s.vertex))!;
            var afar = spots.MinBy(s => Math.Abs(post.distanceField.GetDistance(s.vertex) - fromAfar))!;
            return new(name, [post, second], foe.navPos, afar.navPos);
        }
    }
}
