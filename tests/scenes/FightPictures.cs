using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Fights in six moments each, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class FightPictures : IDisposable
{
    const int width = 640, height = 540, columns = 3, rows = 2;

    readonly Play play = Play.OnIsland(0);
    readonly LevelCamera camera = LevelCamera.Instance;
    readonly Island island = IslandGameplayManager.Instance.currentIsland.Target!;
    readonly EnglishSquad[] squads = [.. SquadSelector.Instance.squads.Cast<EnglishSquad>()];

    public FightPictures()
    {
        Screen.SetSize(width, height);
        Screen.Samples = 4;
        camera.Get<CameraLimiter>()!.Enabled = false;
        Chance.Main.Seed(3);
    }

    public void Dispose()
    {
        Screen.Samples = 0;
        play.Dispose();
    }

    [Fact]
    public void Charges_brutes_a_fall_and_the_field_afterwards()
    {
        var (post, from) = OpenGround();
        var corner = island.navSpotter.spots.MaxBy(spot => post.distanceField.GetDistance(spot.vertex))!;
        foreach (var squad in squads) squad.navSpotController.MoveTo(corner, drawRoute: false);
        foreach (var archers in squads.Where(static s => s.agents[1].Get<Archery>() is not null)) archers.Object.Destroy();
        foreach (var (squad, name, band) in new[]
        {
            (Those<Spear>(), "spears", new[] { (VikingType.Sword, 8) }),
            (Those<Swordsman>(), "brute", [(VikingType.Tank, 1), (VikingType.Sword, 3)]),
        })
        {
            squad.navSpotController.MoveTo(post, drawRoute: false);
            play.Seconds(7);
            var raiders = Raid(from, band);
            play.Until(() => raiders.agents.Any(r => squad.activeAgents.Any(s => Vector3.Distance(r.worldPosition, s.worldPosition) < 0.6f))
                || !raiders.hasActiveAgents, 30);
            Strip(name, name == "brute" ? 1 : 0.25f,
                () => (squad.GetNavPos().worldPosition + raiders.GetNavPos().worldPosition) / 2);
            play.Until(() => !raiders.hasActiveAgents || !squad.hasActiveAgents, 60);
            if (squad.hasActiveAgents) squad.navSpotController.MoveTo(corner, drawRoute: false);
            play.Seconds(5);
        }
        Strip("afterwards", 0.01f, () => post.Transform.Position);
    }

    [Fact]
    public void Somebody_is_thrown_off_a_cliff()
    {
        var rim = island.navigationMesh.edges.Where(static edge => edge.isBorder && edge.isCliff && edge.midpoint.Y > 0.8f)
            .MaxBy(edge => Vector3.Dot(-edge.inwardNormal, -camera.Camera.Transform.Forward.Flatten()))!;
        var raider = Raid(new NavPos(rim), (VikingType.Sword, 1)).agents[0];
        play.Seconds(0.5);
        raider.DealDamage(new(0.1f, 1, 5, 0, -rim.inwardNormal, raider.GetCentre(), null, null, "", null));
        Strip("cliff", 0.1f, () => rim.midpoint);
    }

    EnglishSquad Those<T>() where T : Brain => squads.First(static s => s.IsAlive() && s.agents[1].Get<T>() is not null);

    Squad Raid(NavSpot from, params (VikingType Kind, int Count)[] band) => Raid(from.navPos, band);

    Squad Raid(NavPos from, params (VikingType Kind, int Count)[] band)
    {
        var raiders = Squads.Raiders().CreateSquad(from, island.enemyFaction);
        foreach (var (kind, count) in band)
        {
            var raider = Raiders.Recruit(kind);
            raider.Get<Arsonist>()!.Destroy();    // otherwise he would go to burn houses
            for (var i = 0; i < count; i++)
                raiders.CreateAgent(raider, count == 1 ? from : from + Chance.Main.InUnitSphere().Flatten() * 0.5f).SpawnAgent();
        }
        return raiders;
    }

    /// <summary>A spot for a squad and one from which others come, with nothing in between.</summary>
    (NavSpot Post, NavSpot From) OpenGround()
    {
        var spots = island.navSpotter.spots;
        return (from a in spots
                from b in spots
                let way = b.distanceField.GetDistance(a.vertex)
                where way is > 2 and < 4 && a.navPos.TriCast(b.navPos)
                orderby Hidden(a) + Hidden(b)
                    + Math.Abs(a.Transform.Position.Y - b.Transform.Position.Y) - Math.Min(a.navPos.edgeDistance, 1)
                select (a, b)).First();

        int Hidden(NavSpot spot) =>
            Physics.Raycast(new(spot.Transform.Position + Vector3.UnitY * 0.2f, -camera.Camera.Transform.Forward), out _,
            layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask) ? 3 : 0;
    }

    void Strip(string name, float seconds, Func<Vector3> place)
    {
        var strip = new Texture(width * columns, height * rows);
        for (var moment = 0; moment < columns * rows; moment++)
        {
            (camera.ViewHeight, camera.PanPosition) = (2.4f, place());
            play.Frames(1);
            var picture = play.Picture;
            var (row, column) = (rows - 1 - moment / columns, moment % columns);
            for (var y = 0; y < height; y++)
                picture.Pixels.AsSpan(y * width, width).CopyTo(strip.Pixels.AsSpan((row * height + y) * width * columns + column * width));
            play.Seconds(seconds);
        }
        Artifacts.Save(strip, "fights/" + name);
    }
}
