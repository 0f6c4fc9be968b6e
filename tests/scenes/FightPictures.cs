using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Fights in some moments each, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class FightPictures : IDisposable
{
    const int width = 480, height = 400;

    readonly Play play = Play.OnIsland(0);
    readonly LevelCamera camera = LevelCamera.Instance;
    readonly Island island = IslandGameplayManager.Instance.currentIsland.Target!;

    public FightPictures()
    {
        Screen.SetSize(width, height);
        Screen.Samples = 4;
        camera.Get<CameraLimiter>()!.Enabled = false;
        foreach (var canvas in Scenes.Every<Canvas>(inactive: true))
            if (!canvas.InWorld) canvas.Enabled = false;
        Chance.Main.Seed(3);
    }

    public void Dispose()
    {
        Screen.Samples = 0;
        play.Dispose();
    }

    [Fact]
    public void Charges_brutes_and_the_field_afterwards()
    {
        var (post, from) = OpenGround();
        foreach (var (kind, name, seconds, band) in new[]
        {
            (SoldierKind.spearman, "spears", 0.25f, new[] { (VikingType.Sword, 8) }),
            (SoldierKind.swordsman, "brute", 1, [(VikingType.Tank, 1), (VikingType.Sword, 3)]),
        })
        {
            var squad = Post(kind, post);
            var raiders = Raid(from, band);
            play.Until(() => raiders.agents.Any(static raider => raider.flowDistance < 0.6f), 30);
            Strip(name, seconds, () => (squad.GetNavPos().worldPosition + raiders.GetNavPos().worldPosition) / 2);
            play.Until(() => !raiders.hasActiveAgents || !squad.hasActiveAgents, 60);
        }
        Clear();
        Strip("afterwards", 0, () => post.Transform.Position, columns: 1, rows: 1);
    }

    [Fact]
    public void Somebody_is_thrown_off_a_cliff()
    {
        Clear();
        var rim = island.navigationMesh.edges.Where(static edge => edge.isBorder && edge.isCliff && edge.midpoint.Y > 0.8f)
            .MaxBy(edge => Vector3.Dot(-edge.inwardNormal, -camera.Camera.Transform.Forward.Flatten()))!;
        var raider = Raid(new NavPos(rim), (VikingType.Sword, 1)).agents[0];
        play.Seconds(0.5);
        raider.DealDamage(new(0.1f, 1, 5, 0, -rim.inwardNormal, raider.GetCentre(), null, null, "", null));
        Strip("cliff", 0.1f, () => rim.midpoint);
    }

    /// <summary>Wind-up, contact and recovery of each kind of fighter, a twentieth of a second apart.</summary>
    [Fact]
    public void Every_kind_of_blow_from_near()
    {
        var spot = OpenGround().Post;
        var aside = camera.Camera.Transform.Right;
        foreach (var (kind, soldiers, foe, apart) in new[]
        {
            (SoldierKind.militia, 1, VikingType.Sword, 0.7f), (SoldierKind.swordsman, 1, VikingType.Sword, 0.7f),
            (SoldierKind.shieldbearer, 1, VikingType.SwordShield, 0.7f), (SoldierKind.spearman, 4, VikingType.Sword, 1.2f),
            (SoldierKind.archer, 4, VikingType.SwordShield, 1.4f), (SoldierKind.swordsman, 1, VikingType.AxeThrower, 1.8f),
            (SoldierKind.swordsman, 3, VikingType.Tank, 0.8f), (SoldierKind.swordsman, 3, VikingType.Twohanded, 0.8f),
            (SoldierKind.swordsman, 2, VikingType.Beserker, 1),
        })
        {
            var squad = Post(kind, spot);
            foreach (var agent in squad.agents.Skip(soldiers + 1).ToArray()) agent.LeaveSquad();
            if (soldiers == 1) squad.agents[0].LeaveSquad();    // the hero would win alone
            var raider = Raid(spot.navPos + aside * apart, (foe, 1)).agents[0];
            play.Until(() => raider.flowDistance < apart * 0.8f, 10);
            Strip($"blow-{kind}-{foe}".ToLowerInvariant(), 0.05f, () => (squad.GetNavPos().worldPosition + raider.worldPosition) / 2,
                columns: 6, rows: 5, viewHeight: 0.75f + apart / 3);
        }
    }

    /// <summary>A squad that has the island to itself.</summary>
    EnglishSquad Post(SoldierKind kind, NavSpot spot)
    {
        Clear();
        var hero = Squads.Hero(1, Colour.Hex("4f729e"), kind);
        var squad = Squads.Enter(Squads.English(kind), hero, spot, island.playerFaction).Last();
        play.Seconds(1);
        return squad;
    }

    void Clear()
    {
        foreach (var agent in island.playerFaction.agents.Concat(island.enemyFaction.agents).ToArray()) agent.LeaveSquad();
        play.Frames(3);
    }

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

    void Strip(string name, float seconds, Func<Vector3> place, int columns = 3, int rows = 2, float viewHeight = 2.4f)
    {
        var moments = new Texture[columns * rows];
        for (var i = 0; i < moments.Length; i++)
        {
            (camera.ViewHeight, camera.PanPosition) = (viewHeight, place());
            play.Frames(1);
            moments[i] = play.Picture;
            play.Seconds(seconds);
        }
        Artifacts.Save(Artifacts.Sheet(moments, columns), "fights/" + name);
    }
}
