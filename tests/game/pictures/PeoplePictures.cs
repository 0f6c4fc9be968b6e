using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Squads on an island at each hour, for people to look at: in formation, chosen, and on their way down a ramp.</summary>
[Trait("Category", "Pictures")]
public sealed class PeoplePictures
{
    const int width = 1920, height = 1080;

    [Theory]
    [InlineData(1, "morning")]
    [InlineData(2, "dusk")]
    [InlineData(3, "winter")]
    [InlineData(4, "night")]
    public void Squads_in_formation_chosen_and_on_a_ramp(int level, string hour)
    {
        using var play = Play.OnIsland(level);
        Screen.SetSize(width, height);
        Screen.Samples = 8;
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.squadSelectPullFactor = 0;
        var selector = SquadSelector.Instance;
        EnglishSquad[] squads = [.. selector.squads.Cast<EnglishSquad>()];
        var spots = squads[0].navSpotController.NavSpot!.navSpotter.spots.ToDictionary(static spot => spot, Hidden);

        var terrace = Terrace(spots, squads.Length);
        foreach (var (squad, spot) in squads.Zip(terrace)) SquadOrders.OrderMove(squad, spot);
        Settle(squads);
        Save("terrace", Look(Middle(terrace), 4));

        var (top, foot) = Ramp(spots);
        var walkers = squads[1];
        SquadOrders.OrderMove(walkers, top);
        Settle(squads);
        SquadOrders.OrderMove(walkers, foot);
        play.Seconds(0.3);
        selector.SelectSquad(walkers, playSound: false);
        play.Seconds(0.5);
        Save("selected", Look(Middle(top, foot), 4.5f, pointAt: foot));

        selector.SelectSquad(null, playSound: false);
        var hero = walkers.HeroAgent!;
        play.Until(() => hero.worldPosition.Y < top.Transform.Position.Y - 0.1f, 30);
        const int moments = 4, share = width / moments;
        var strip = new Texture(width, height);
        for (var moment = 0; moment < moments; moment++)
        {
            var picture = Look(hero.Transform.Position, 3.2f);
            for (var y = 0; y < height; y++)
                picture.Pixels.AsSpan(y * width + (width - share) / 2, share).CopyTo(strip.Pixels.AsSpan(y * width + moment * share));
            play.Seconds(0.3);
        }
        Save("ramp", strip);
        Screen.Samples = 0;

        void Settle(EnglishSquad[] squads)
        {
            play.Seconds(0.2);
            play.Until(() => squads.All(static s => s.GetCoordinator<NavSpotFormationSquad>().settled), 60, 0.03);
            play.Seconds(1);
        }

        Texture Look(Vector3 place, float viewHeight, NavSpot? pointAt = null)
        {
            (camera.ViewHeight, camera.PanPosition) = (viewHeight, place);
            if (pointAt is not null) InputQueue.MoveMouse(camera.Camera.WorldToScreen(pointAt.Transform.Position).XY());
            play.Frames(2);
            return play.Picture;
        }

        void Save(string name, Texture picture) => Artifacts.Save(picture, $"people/{hour}-{name}");
    }

    static Vector3 Middle(params ReadOnlySpan<NavSpot> spots)
    {
        var sum = Vector3.Zero;
        foreach (var spot in spots) sum += spot.Transform.Position;
        return sum / spots.Length;
    }

    /// <summary>How much of a squad on the spot is hidden behind something.</summary>
    static int Hidden(NavSpot spot)
    {
        var towardsViewer = -LevelCamera.Instance.Camera.Transform.Forward;
        Vector3[] outline = [new(0, 0.2f, 0), new(0.4f, 0.1f, 0.4f),
            new(-0.4f, 0.1f, 0.4f), new(0.4f, 0.1f, -0.4f), new(-0.4f, 0.1f, -0.4f)];
        return outline.Count(point => Physics.Raycast(new(spot.Transform.Position + point, towardsViewer),
            out _, layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask));
    }

    /// <summary>Neighbouring spots on one level.</summary>
    static NavSpot[] Terrace(Dictionary<NavSpot, int> spots, int count) =>
        spots.Keys.Select(first => spots.Keys.Where(s => Math.Abs(s.Transform.Position.Y - first.Transform.Position.Y) < 0.1f)
            .OrderBy(s => Vector3.Distance(s.Transform.Position, first.Transform.Position)).Take(count).ToArray())
            .Where(group => group.Length == count)
            .MinBy(group => group.Sum(s => spots[s])
                + Vector3.Distance(group[0].Transform.Position, group[^1].Transform.Position) - group[0].Transform.Position.Y)!;

    static (NavSpot Top, NavSpot Foot) Ramp(Dictionary<NavSpot, int> spots) =>
        spots.Keys.SelectMany(top => spots.Keys.Where(foot => foot.Transform.Position.Y < top.Transform.Position.Y - 0.6f)
            .Select(foot => (top, foot)))
            .MinBy(way => spots[way.top] + spots[way.foot] + way.foot.GetDistanceFrom(way.top.navPos));
}
