using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Volleys, axes, torches and leaps on a real island, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class MissilePictures : IslandPictures
{
    const int width = 1280, height = 720;

    public MissilePictures() : base(width, height, samples: 8)
    {
        for (var i = island.enemyFaction.agents.Count - 1; i >= 0; i--) island.enemyFaction.agents[i].LeaveSquad();
        play.Frames(2);
    }

    [Fact]
    public void A_volley_at_the_beach()
    {
        var archers = SquadOf<Archery>();
        var (post, shore) = Pair((a, b) =>
            Height(b) < 0.1f && b.navPos.edgeDistance < 0.6f && Math.Abs(Height(a) - Height(b)) < 0.1f && Distance(a, b) is > 3 and < 4);
        Post(archers, post);
        Raid(shore, VikingType.Archer, 4);
        Raid(shore, VikingType.SwordShield, 5);
        Watch("volley-at-the-beach", Between(post, shore), 4, () => Flying<Arrow>() >= 4);
    }

    [Fact]
    public void A_leap_off_a_cliff()
    {
        foreach (var agent in island.playerFaction.agents.ToArray()) agent.LeaveSquad();
        var (top, foot) = Pair((a, b) => Height(a) - Height(b) > 0.8f && Distance(a, b) < 1.1f && !a.navPos.TriCast(b.navPos));
        Raid(top, VikingType.Beserker, 3);
        play.Seconds(0.2);
        foreach (var agent in island.enemyFaction.agents)
        {
            var (jump, landing) = (agent.Get<JumpComponent>()!, foot.navPos + (agent.worldPosition - top.Transform.Position));
            agent.FaceDirection(landing.worldPosition - agent.worldPosition);
            jump.Jump(landing, PrefabManager.Instance.disembarkProjectileSolver);
        }
        Watch("leap", Between(top, foot), 3, () => true);
    }

    [Fact]
    public void Axes_in_flight()
    {
        var squad = island.playerFaction.squads.OfType<EnglishSquad>()
            .First(s => s.agents.Any(a => a.brain is Swordsman && a.Get<Standard>() is null));
        var (post, foe) = Pair((a, b) => Math.Abs(Height(a) - Height(b)) < 0.1f && Distance(a, b) is > 2f and < 3f);
        Post(squad, post);
        Raid(foe, VikingType.AxeThrower, 6);
        Watch("axes", Between(post, foe), 3.2f, () => Flying<ThrowingAxe>() >= 1, framesApart: 5);
    }

    [Fact]
    public void A_torch_on_its_way_to_a_roof()
    {
        var house = island.village.houses[0];
        var spot = spots.MinBy(s => Math.Abs(house.distanceField.SampleDistance(s.navPos) - 1.5f))!;
        foreach (var agent in island.playerFaction.agents.ToArray()) agent.LeaveSquad();
        Raid(spot, VikingType.Sword, 5);
        Watch("torch", house.Transform.Position, 4, () => PoolManager.Instance.container.AllBelow<Torch>().Any(static t => t.flying));

        // Raiders whom nobody stops throw torches until the house comes down.
        play.Until(() => island.village.houses.Any(static h => h.IsCollapsed), 90, 0.05);
        var burnt = island.village.houses.Find(static h => h.IsCollapsed)!;
        Watch("ruin", burnt.Transform.Position, 3, () => island.runContainer!.AllBelow<Debris>().Count > 0, framesApart: 14);
    }

    [Fact]
    public void A_mine_bursts_among_raiders()
    {
        foreach (var agent in island.playerFaction.agents.Skip(1).ToArray()) agent.LeaveSquad();
        var owner = island.playerFaction.agents[0];
        owner.canDie = static () => false;
        var (place, foe) = Pair((a, b) =>
            Height(a) > 0.5f && Math.Abs(Height(a) - Height(b)) < 0.1f && Distance(a, b) is > 0.9f and < 1.5f);
        var mine = Mines.mine.Spawn<ProximityMine>();
        mine.Arm(owner, Blasts.buriedPot[2], detectionRadius: 0.55f);
        mine.Land(place.navPos);
        play.Seconds(0.6);
        Raid(foe, VikingType.Sword, 6);
        var way = place.Transform.Position - foe.Transform.Position;
        foreach (var agent in island.enemyFaction.agents) agent.navPos.worldPosition = agent.worldPosition + way;
        Watch("mine", place.Transform.Position, 2.6f, () => !mine.placedState.isActive, framesApart: 13);
    }

    EnglishSquad SquadOf<T>() where T : Brain =>
        island.playerFaction.squads.OfType<EnglishSquad>().First(static s => s.agents.Any(static a => a.brain is T));

    static float Height(NavSpot spot) => spot.Transform.Position.Y;

    static float Distance(NavSpot a, NavSpot b) => (a.Transform.Position - b.Transform.Position).GroundLength();

    (NavSpot, NavSpot) Pair(Func<NavSpot, NavSpot, bool> fits) =>
        spots.SelectMany(a => spots.Where(b => fits(a, b)).Select(b => (a, b))).MinBy(p => Hidden(p.a) + Hidden(p.b));

    static int Hidden(NavSpot spot) =>
        Physics.Raycast(new(spot.Transform.Position + Vector3.UnitY * 0.2f, -LevelCamera.Instance.Camera.Transform.Forward), out _,
        layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask) ? 1 : 0;

    void Post(EnglishSquad squad, NavSpot spot)
    {
        SquadOrders.OrderMove(squad, spot);
        play.Until(() => squad.agents.All(a => Vector3.Distance(a.worldPosition, spot.Transform.Position) < 0.7f), 60, 0.03);
        play.Seconds(1);
    }

    void Raid(NavSpot spot, VikingType kind, int size)
    {
        var band = Varnhold.Skerrywar.Squads.Raiders().CreateSquad(spot.navPos, island.enemyFaction);
        for (var i = 0; i < size; i++)
        {
            var aside = Vector3.Transform(Vector3.UnitZ * 0.3f, Maths.Euler(0, i * 360f / size, 0));
            band.CreateAgent(Raiders.Recruit(kind), spot.navPos + aside).SpawnAgent();
        }
    }

    static int Flying<T>() where T : Shootable =>
        PoolManager.Instance.container.AllBelow<T>().Count(static m => m.projectilingState.isActive);

    /// <summary>Saves four moments, a little apart, on one sheet.</summary>
    void Watch(string name, Vector3 middle, float viewHeight, Func<bool> isTheMoment, int framesApart = 8)
    {
        (camera.ViewHeight, camera.PanPosition) = (viewHeight, middle);
        play.Until(isTheMoment, 30);
        var sheet = new Texture(2 * width, 2 * height);
        for (var i = 0; i < 4; i++)
        {
            play.Frames(framesApart);
            var (picture, corner) = (play.Picture, i % 2 * width + (1 - i / 2) * height * 2 * width);
            for (var y = 0; y < height; y++) picture.Pixels.AsSpan(y * width, width).CopyTo(sheet.Pixels.AsSpan(corner + y * 2 * width));
        }
        Artifacts.Save(sheet, "missiles/" + name);
    }

    static Vector3 Between(NavSpot a, NavSpot b) => (a.Transform.Position + b.Transform.Position) / 2;
}
