using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>
/// Finds the side from which squads can be seen best, and the beaches where raiders land, and how much of the picture an island takes from
/// there.
/// </summary>
static class ClearView
{
    /// <summary>How far from its middle, and how high, a squad is looked for.</summary>
    const float aside = 0.35f, height = 0.25f;

    /// <summary>Degrees of a step of turning. Each step has to show at least one point more.</summary>
    const float step = 15;

    /// <summary>The turns that are tried.</summary>
    static readonly int[] steps = [0, -1, 1, -2, 2, -3, 3];

    /// <summary>The layers of what people and ships can be behind.</summary>
    static readonly int hiding = GameLayers.houses.mask | GameLayers.modules.mask;

    /// <summary>
    /// What a ship counts that lands out of sight, and what a roof or flag behind the interface does, as the points of a squad do. One
    /// point is a ship that comes unseen, or an island that is a step smaller.
    /// </summary>
    const int missedShip = 3, coveredSign = 3;

    /// <summary>How far from the beach a ship should be in sight already. From there it sails for some seven seconds.</summary>
    const float wayInSight = 2.2f;

    /// <summary>The distance between the places at the shore that are looked at.</summary>
    const float shoreSpacing = 1.5f;

    /// <summary>Room that a ship needs on the beach between the place where it lands and the interface, in parts of the picture.</summary>
    const float shipRoom = 0.05f;

    /// <summary>
    /// The part of the picture's height that the banner of a chosen squad takes. The first ship lands above it, so that a squad can be sent
    /// there at once.
    /// </summary>
    const float orderRoom = 0.24f;

    /// <summary>The part of the picture in which a landing is seen whole.</summary>
    static readonly Rect picture = new(0.03f, 0.06f, 0.94f, 0.9f);

    /// <summary>
    /// Shares of the screen's height that an island may take. A tall one may reach up beside its title and down beside the heroes, as long
    /// as neither hides anything that matters.
    /// </summary>
    static readonly float[] shares = [0.88f, 0.81f, 0.74f];

    /// <summary>How far an island may move up, so that ships are seen coming below it.</summary>
    static readonly float[] rises = [0, 0.25f, 0.5f, 0.75f, 1];

    /// <summary>How high the flag of a squad is.</summary>
    const float banner = 1.4f;

    /// <summary>
    /// Shows an island as a player first sees it, with as much as can be of the shore where ships may land, and of their way there. Side
    /// and size are the same at each visit. The ships that come this time only move the island up in the picture.
    /// </summary>
    /// <param name="yaw">The view that suits the island's light. It is turned a bit.</param>
    /// <param name="covered">The parts of the picture that the interface takes.</param>
    /// <returns>The yaw that was chosen.</returns>
    public static float Show(LevelCamera camera, float yaw, Island island, NavSpot[] places, Rect[] covered)
    {
        // The first ship may come to any place.
        var shore = island.beaches.LandingSpots(shoreSpacing)
            .ConvertAll(static spot => (spot.position.worldPosition, spot.seaDirection, true));
        // Waves have their own lists only once their ships are made.
        var ships = island.raid.waves
            .SelectMany(static wave => wave.AllBelow<Landing>(inactive: true).OrderBy(static landing => landing.startTime))
            .Select(static (landing, i) => (landing.spot.worldPosition, landing.seaward, i == 0)).ToList();
        yaw += TurnFrom(yaw, places, turned => rises.Min(rise => CountLost(turned, shares.Length - 1, rise, shore)));
        var smaller = Enumerable.Range(0, shares.Length).MinBy(smaller => rises.Min(rise => CountLost(yaw, smaller, rise, shore)));
        View(yaw, smaller, rises.MinBy(rise => CountLost(yaw, smaller, rise, ships)));
        return yaw;

        void View(float yaw, int smaller, float rise)
        {
            camera.Frame(OutlineFrom(yaw, island, places), shares[smaller], rise);
            camera.Yaw = yaw;
        }

        int CountLost(float yaw, int smaller, float rise, List<(Vector3 Beach, Vector3 Seaward, bool IsFirst)> landings)
        {
            View(yaw, smaller, rise);
            var lost = smaller + coveredSign * (places.Count(HidesFlag) + island.village.houses.Count(HidesRoof));
            foreach (var (beach, seaward, isFirst) in landings)
            {
                if (IsHidden(beach, shipRoom) || isFirst && ViewOf(beach).Y < orderRoom) lost += missedShip;
                if (IsHidden(beach + seaward * wayInSight)) lost += isFirst ? missedShip : 1;
            }
            return lost;
        }

        bool HidesFlag(NavSpot place) => IsCovered(place.navPos.worldPosition + Vector3.UnitY * banner);

        bool HidesRoof(House house) => IsCovered(house.worldBounds.Centre + Vector3.UnitY * house.worldBounds.HalfSize.Y);

        bool IsCovered(Vector3 point, float room = 0)
        {
            var seen = ViewOf(point);
            return !picture.Contains(seen) || Array.Exists(covered, part => part.Grown(room).Contains(seen));
        }

        bool IsHidden(Vector3 ship, float room = 0)
        {
            var deck = ship + Vector3.UnitY * height;
            return IsCovered(deck, room) || Physics.Raycast(deck, -camera.Camera.Transform.Forward, out _, layers: hiding);
        }

        Vector2 ViewOf(Vector3 point) => camera.Camera.WorldToViewport(point).XY();
    }

    /// <summary>How far to turn a view, so that houses and cliffs hide as little as possible of the squads that stand there.</summary>
    /// <param name="countMore">Counts what else can't be seen from a side.</param>
    public static float TurnFrom(float yaw, NavSpot[] places, Func<float, int>? countMore = null) => step * steps.MinBy(count =>
    {
        var turned = yaw + count * step;
        return CountHidden(turned, places) + (countMore?.Invoke(turned) ?? 0) + Math.Abs(count);
    });

    /// <summary>How many of five points on each place can't be seen from a side.</summary>
    public static int CountHidden(float yaw, NavSpot[] places)
    {
        var towardsCamera = Vector3.Transform(-Vector3.UnitZ, Maths.Euler(WorldConstants.viewAngle, yaw, 0));
        var hidden = 0;
        foreach (var place in places)
            foreach (var (x, z) in ((float, float)[])[(0, 0), (aside, 0), (-aside, 0), (0, aside), (0, -aside)])
            {
                var point = place.navPos.worldPosition + new Vector3(x, height, z);
                if (Physics.Raycast(point, towardsCamera, out _, layers: hiding)) hidden++;
            }
        return hidden;
    }

    /// <summary>
    /// The part of the picture that an island takes with its houses and the squads' banners, in units from its origin: x to the right, y
    /// upwards.
    /// </summary>
    public static Rect OutlineFrom(float yaw, Island island, NavSpot[] places)
    {
        var towardsView = Quaternion.Inverse(Maths.Euler(WorldConstants.viewAngle, yaw, 0));
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var rock in island.GetBelow<VoxelColliders>(inactive: true)!.colliders) Add(rock.Bounds);
        foreach (var house in island.village.houses) Add(house.worldBounds);
        foreach (var place in places) Add(new(place.navPos.worldPosition + new Vector3(0, banner / 2, 0), new(0, banner / 2, 0)));
        return new(min, max - min);

        void Add(Box box)
        {
            for (var i = 0; i < 8; i++)
            {
                var corner = box.Centre + box.HalfSize * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
                corner.Y = Math.Max(corner.Y, WorldConstants.waterLevel);
                var seen = Vector3.Transform(corner, towardsView).XY();
                (min, max) = (Vector2.Min(min, seen), Vector2.Max(max, seen));
            }
        }
    }
}
