using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Fights in some moments each, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class FightPictures : IDisposable
{
    const int width = 480, height = 360;

    /// <summary>Height of the view where a battle begins, and where the player has come close.</summary>
    const float far = 9, near = 4.5f;

    readonly Play play = Play.OnIsland(7, setting: SceneSettings.springMorning);
    readonly LevelCamera camera = LevelCamera.Instance;
    readonly Island island = IslandGameplayManager.Instance.currentIsland.Target!;

    public FightPictures()
    {
        Screen.SetSize(1920, 1080);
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
        var front = Maths.Lerp(post.Transform.Position, from.Transform.Position, 0.25f);
        foreach (var (kind, name, seconds, band) in new[]
        {
            (SoldierKind.spearman, "spears", 0.4f, new[] { (VikingType.Sword, 8) }),
            (SoldierKind.swordsman, "brute", 0.9f, [(VikingType.Tank, 1), (VikingType.Sword, 3)]),
        })
        {
            var squad = Post(kind, post);
            var raiders = Raid(from, band);
            play.Until(() => raiders.agents.Any(static raider => raider.flowDistance is > 0 and < 0.9f), 30);
            Strip(name, seconds, front);
            play.Until(() => !raiders.hasActiveAgents || !squad.hasActiveAgents, 60);
        }
        Clear();
        play.Seconds(4);
        Strip("afterwards", 0, front, moments: 1);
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
        Strip("cliff", 0.1f, rim.midpoint - 0.6f * Vector3.UnitY - 0.3f * rim.inwardNormal, moments: 6, near: 7);
    }

    [Fact]
    public void A_volley_from_above()
    {
        var spots = island.navSpotter.spots;
        var (post, foot) = (from high in spots
                            from low in spots
                            let way = low.Transform.Position - high.Transform.Position
                            where way.Y < -0.7f && way.GroundLength() is > 2 and < 3.6f && Sees(high, low)
                            orderby Hidden(high) + Hidden(low) + 4 * Yards(low)
                                + Vector3.Dot(way.Normalised(), camera.Camera.Transform.Forward)
                            select (high, low)).First();
        Post(SoldierKind.archer, post);
        Raid(foot, (VikingType.Sword, 7), (VikingType.SwordShield, 2));
        play.Until(() => PoolManager.Instance.container.AllBelow<Arrow>().Count(static arrow => arrow.projectilingState.isActive) > 1, 20);
        Strip("volley", 0.15f, Maths.Lerp(post.Transform.Position, foot.Transform.Position, 0.6f), near: 6);

        static bool Sees(NavSpot from, NavSpot to)
        {
            var (eye, target) = (from.Transform.Position + 0.3f * Vector3.UnitY, to.Transform.Position + 0.2f * Vector3.UnitY);
            return !Physics.Raycast(new(eye, target - eye), out _, Vector3.Distance(eye, target),
                GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask);
        }
    }

    [Fact]
    public void Shields_under_arrows()
    {
        var beach = island.navSpotter.spots.Where(static spot => spot.Transform.Position.Y < 0.3f).ToList();    // no tree stands there
        var post = beach.MinBy(spot => Hidden(spot) + 2 * Yards(spot))!;
        var from = beach.MinBy(spot => Hidden(spot) + Math.Abs(3 - Vector3.Distance(spot.Transform.Position, post.Transform.Position)))!;
        Post(SoldierKind.shieldbearer, post);
        Raid(from, (VikingType.Archer, 6));
        play.Until(() => PoolManager.Instance.container.AllBelow<Arrow>().Count(static arrow => arrow.projectilingState.isActive) > 2, 20);
        Strip("shields", 0.2f, Maths.Lerp(post.Transform.Position, from.Transform.Position, 0.2f), near: 4);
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
            play.Until(() => raider.flowDistance > 0 && raider.flowDistance < apart * 0.8f, 10);
            var name = $"blow-{kind}-{foe}".ToLowerInvariant();
            Film(name, 0.05f, () => (squad.GetNavPos().worldPosition + raider.worldPosition) / 2, columns: 6, rows: 5);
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
                orderby Hidden(a) + Hidden(b) + 2 * Yards(a) + (a.Transform.Position.Y < 0.5f ? 1 : 0)
                    - 2 * Math.Abs(Vector3.Dot((b.Transform.Position - a.Transform.Position).Normalised(), camera.Camera.Transform.Right))
                    + Math.Abs(a.Transform.Position.Y - b.Transform.Position.Y) - Math.Min(a.navPos.edgeDistance, 1)
                select (a, b)).First();
    }

    /// <summary>How many houses a spot lies close to.</summary>
    int Yards(NavSpot spot) =>
        island.village.houses.Count(house => Vector3.Distance(house.Transform.Position, spot.Transform.Position) < 1.3f);

    int Hidden(NavSpot spot) =>
        Physics.Raycast(new(spot.Transform.Position + Vector3.UnitY * 0.2f, -camera.Camera.Transform.Forward), out _,
        layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask) ? 3 : 0;

    /// <summary>Moments side by side: from near, and below as the player sees them who has not zoomed.</summary>
    void Strip(string name, float seconds, Vector3 middle, int moments = 4, float near = near)
    {
        var pictures = new Texture[2 * moments];
        (camera.ViewHeight, camera.PanPosition, play.isHidden) = (far, middle, false);
        play.Frames(1);    // the sea mirrors what the frame before has shown
        play.isHidden = true;
        for (var i = 0; i < moments; i++)
        {
            if (i > 0) play.Seconds(seconds);
            pictures[i] = Part(middle, near);
            pictures[moments + i] = Part(middle, far);
        }
        Artifacts.Save(Artifacts.Sheet(pictures, moments), "fights/" + name);
    }

    /// <summary>A blow from very near, row by row.</summary>
    void Film(string name, float seconds, Func<Vector3> place, int columns, int rows)
    {
        var pictures = new Texture[columns * rows];
        Screen.SetSize(width, height);
        for (var i = 0; i < pictures.Length; i++)
        {
            pictures[i] = Part(place(), 1);
            play.Seconds(seconds);
        }
        Artifacts.Save(Artifacts.Sheet(pictures, columns), "fights/" + name);
    }

    /// <summary>The part of the screen around a place.</summary>
    Texture Part(Vector3 middle, float viewHeight)
    {
        (camera.ViewHeight, camera.PanPosition) = (viewHeight, middle);
        var (picture, part) = (play.Picture, new Texture(width, height));
        var (left, low) = ((picture.Width - width) / 2, (picture.Height - height) / 2);
        for (var y = 0; y < height; y++)
            picture.Pixels.AsSpan((low + y) * picture.Width + left, width).CopyTo(part.Pixels.AsSpan(y * width));
        return part;
    }
}
