using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Engine;
using Varnhold;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>
/// Finds an island for each level that is worth a fight and unlike its neighbours: dotnet run -c Release --project bench -- seeds. Its
/// seeds hold as long as the modules and the level's size, coins and beach stay as they are.
/// </summary>
static class SeedPicker
{
    /// <summary>Layouts that are looked at for each level, and how many of them are built to look closer.</summary>
    const int layouts = 400, built = 24;

    /// <summary>Share of the shore onto which squads should be able to leap.</summary>
    const float wantedBelowLedge = 1 / 3f;

    /// <summary>Modules that players like to find.</summary>
    static readonly string[] sights = ["Waterfalls", "Caves", "Passages", "Skerries", "Boats", "Gardens"];

    sealed record Level(int Id, int Chapter, Int3 Size, int Coins, float Beach, int Houses, string Wish, float Yaw)
    {
        public int Seed1 => Id * 1000;

        public DominoSolver Solver(PlacementManager library, int seed2) =>
            new($"Level {Id}", Size, Seed1, seed2, Beach, Coins, [], library);
    }

    /// <summary>An island that the solver makes from a seed, and what is good about it.</summary>
    sealed class Find
    {
        public required Level Level;
        public int Seed2, Houses, Coins, Stairs, Storeys;

        /// <summary>Height of the ground at each corner of the grid, in storeys; 0 in the sea.</summary>
        public required float[,] Ground;
        public float Score, Shore, InSight, FarHouse, BelowLedge;
        public int Shores;
    }

    /// <param name="file">The table of levels. Its columns for the seeds are written anew.</param>
    /// <param name="chapter">The only chapter to look at; 0 for all.</param>
    public static void Run(string file, int chapter = 0)
    {
        GameLoop.Reset();
        var scene = Scenes.Create("Seeds");
        Scenes.Define(IslandGameplayManager.sceneName, () => new SceneObject(IslandGameplayManager.sceneName));
        Daylight.Shine(SceneSettings.springMorning);
        var library = ModuleLibrary.AddTo(scene);
        PrefabManager.Instance.island = IslandTemplate.Build();
        var lines = File.ReadAllLines(file);
        var levels = Read(lines).FindAll(level => chapter == 0 || level.Chapter == chapter);

        var finds = new ConcurrentDictionary<int, List<Find>>();
        var threads = new ParallelOptions { MaxDegreeOfParallelism = Math.Clamp(Environment.ProcessorCount - 2, 1, 6) };
        Parallel.ForEach(levels, threads, level => finds[level.Id] = LookAround(level, library));

        var campaign = Open(scene, levels);
        var chosen = new List<Find>();
        foreach (var level in levels)
        {
            var promising = finds[level.Id].OrderByDescending(find => find.Score).Take(built);
            var sound = promising.Where(find => LookCloser(find, campaign, library)).ToList();
            if (sound.Count == 0)
            {
                Console.WriteLine($"Level {level.Id}: no island of {finds[level.Id].Count} is of use");
                continue;
            }
            var best = sound.MaxBy(find => find.Score - MostLike(find))!;
            Console.WriteLine($"{level.Id,2}: {best.Score:0.00}, likeness {MostLike(best):0.00},"
                + $" {finds[level.Id].Count} layouts, {sound.Count} sound,"
                + $" {best.Houses} houses, {best.Coins} coins, {best.Storeys} storeys, {best.Stairs} stairs, {best.Shores} shores,"
                + $" {best.BelowLedge:p0} of them below a ledge");
            chosen.Add(best);
        }
        Write(lines, chosen);
        File.WriteAllLines(file, lines);

        float MostLike(Find find) => chosen.Max(other => (float?)Likeness(find, other)) ?? 0;
    }

    static void Write(string[] lines, List<Find> chosen)
    {
        var names = lines[0].Split('\t');
        foreach (var find in chosen)
        {
            var line = Array.FindIndex(lines, line => line.StartsWith($"{find.Level.Id}\t", StringComparison.Ordinal));
            var cells = lines[line].Split('\t');
            (cells[Array.IndexOf(names, "seed1")], cells[Array.IndexOf(names, "seed2")]) = ($"{find.Level.Seed1}", $"{find.Seed2}");
            lines[line] = string.Join('\t', cells);
        }
    }

    static List<Level> Read(string[] lines)
    {
        var names = lines[0].Split('\t');
        return [.. lines.Skip(1).Select(line =>
        {
            var cells = line.Split('\t');
            string Cell(string name) => cells[Array.IndexOf(names, name)];
            int Number(string name) => int.Parse(Cell(name), CultureInfo.InvariantCulture);
            var size = new Int3(Number("width"), Number("height"), Number("width"));
            return new Level(Number("id"), Number("chapter"), size, Number("coinTarget"),
                float.Parse(Cell("minimumBeach"), CultureInfo.InvariantCulture), Number("houses"), Cell("wish"), Number("firstYaw"));
        })];
    }

    // Scores the layout alone: a few milliseconds each, on all threads

    static List<Find> LookAround(Level level, PlacementManager library)
    {
        var finds = new List<Find>();
        var solver = level.Solver(library, 0);
        foreach (var _ in solver.Setup()) { }
        for (var i = 0; i < layouts; i++)
        {
            for (var steps = solver.Solve(); steps.MoveNext();) { }
            if (!solver.solved || solver.seed2 >= DominoSolver.easedSeeds) break;
            if (Judge(level, solver) is { } find) finds.Add(find);
        }
        return finds;
    }

    static Find? Judge(Level level, DominoSolver solver)
    {
        var side = level.Size.x + 1;
        var ground = new float[side, side];
        foreach (var corner in solver.cornerSlots)
            if (corner.GetState() == CornerSlot.CornerState.Inside) ground[corner.position.x, corner.position.z]++;
        var pieces = solver.result!.dominos;
        var houses = pieces.Where(piece => piece.placement.house).ToList();
        var find = new Find
        {
            Level = level, Seed2 = solver.seed2, Ground = ground,
            Houses = houses.Count, Coins = houses.Sum(house => house.placement.firstModule.houseValue),
            Stairs = pieces.Count(piece => IsOf(piece, "Stairs")), Storeys = (int)ground.Cast<float>().Max(),
        };
        if (find.Houses is < 3 or > 6) return null;

        var land = ground.Cast<float>().Where(height => height > 0).ToArray();
        var high = land.Count(height => height > 1) / (float)land.Length;
        var storeys = level.Size.y;
        var score = -0.5f * Math.Abs(find.Houses - level.Houses) - 0.25f * Math.Abs(find.Coins - level.Coins);
        score += 0.5f * Near(land.Length / (float)ground.Length, 0.62f, 0.3f);
        if (storeys > 1)
        {
            score += 1.2f * Near(high, 0.45f, 0.35f) + 0.8f * find.Storeys / storeys;
            score += 0.6f * Math.Min(1, find.Stairs / (float)Math.Max(1, find.Storeys - 1));
            score += 0.5f * Math.Min(RisesAway(ground, level.Yaw), 0.5f);
            score += 0.5f * houses.Max(house => house.offset.Y) / (storeys - 1);   // a house high up is worth a climb
            if (houses.Exists(house => house.offset.Y < 0.5f)) score += 0.4f;   // a house near the sea is in danger
        }
        var apart = houses.Average(house => houses.Where(other => other != house)
            .Min(other => Vector3.Distance(house.offset, other.offset)));
        score += 0.9f * Math.Min(1, apart / (0.4f * level.Size.x));   // houses far apart make the player choose
        score += 0.12f * Math.Min(4, sights.Count(set => pieces.Exists(piece => IsOf(piece, set))));
        if (level.Wish == "pass" && find.Storeys > 1)
            score += find.Stairs == find.Storeys - 1 ? 1 : -0.4f * Math.Abs(find.Stairs - find.Storeys + 1);
        if (level.Wish == "high") score += houses.Average(house => house.offset.Y) / Math.Max(1, storeys - 1) + Near(high, 0.6f, 0.3f);
        find.Score = score;
        return find;
    }

    static bool IsOf(SavedModule piece, string set) => piece.placement.sets.Exists(own => own.cachedName == set);

    /// <summary>How near a value is to the wished one: 1 if it is the same, 0 if it is off by the reach or more.</summary>
    static float Near(float value, float wish, float reach) => Math.Max(0, 1 - Math.Abs(value - wish) / reach);

    /// <summary>How much the high ground lies behind the low one, −1 to 1, so that nothing is hidden.</summary>
    static float RisesAway(float[,] ground, float yaw)
    {
        var away = Away(yaw);
        float both = 0, depths = 0, heights = 0, mean = ground.Cast<float>().Average(), middle = (ground.GetLength(0) - 1) / 2f;
        for (var x = 0; x < ground.GetLength(0); x++)
            for (var z = 0; z < ground.GetLength(1); z++)
            {
                var (depth, height) = ((x - middle) * away.X + (z - middle) * away.Z, ground[x, z] - mean);
                both += depth * height;
                depths += depth * depth;
                heights += height * height;
            }
        return heights == 0 ? 0 : both / MathF.Sqrt(depths * heights);
    }

    static Vector3 Away(float yaw) => Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, yaw, 0));

    // Scores islands that are built as the game does it

    static Campaign Open(Scene scene, List<Level> levels)
    {
        SceneObject container = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = container.Transform };
        var campaigns = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        scene.Add(new SceneObject("Campaigns") { campaigns, generator, container, map });
        var campaign = new Campaign { meshPool = new() };
        var root = new SceneObject("Levels") { campaign, campaign.meshPool, new PaintAtlas() };
        foreach (var level in levels)
        {
            var node = new LevelNode
            {
                difficultySettings = new(), minimumBeach = level.Beach,
                levelState = new()
                {
                    index = level.Id, width = (byte)level.Size.x, height = (byte)level.Size.y,
                    Grasses = Forests.Meadow, Forestes = Forests.Wild,
                },
            };
            root.Add(new SceneObject($"Level {level.Id}") { node, new SceneObject("Island") { new IslandProxy() } });
            campaign.levels.Add(node);
        }
        for (var steps = campaigns.BuildCampaign(campaign); steps.MoveNext();) { }
        return campaign;
    }

    /// <summary>Builds the island and scores what is seen of it. False if the game would throw it away.</summary>
    static bool LookCloser(Find find, Campaign campaign, PlacementManager library)
    {
        var level = find.Level;
        var solver = level.Solver(library, find.Seed2);
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        var isSound = solver.solved && solver.resetCount == 0;
        var island = PrefabManager.Instance.island.Clone(campaign.Object);
        if (isSound)
        {
            var node = campaign.levels.Find(node => node.index == level.Id)!;
            for (var steps = island.Process(node, solver); isSound && steps.MoveNext();) isSound = !steps.Current.isBroken;
        }
        var (reach, canBeWalked) = (0f, true);    // the score itself is about height more than about fights
        if (isSound) island.navigationManager.ScoreReachability(ref reach, ref canBeWalked);
        isSound &= canBeWalked;
        if (isSound) JudgeShores(find, island);
        island.DestroyIsland();
        GameLoop.Frame(1 / 60.0);
        return isSound;
    }

    static void JudgeShores(Find find, Island island)
    {
        const float longShore = 1.5f;
        var level = find.Level;
        var spots = island.beaches.LandingSpots(0.5f);
        var towardsCamera = -Away(level.Yaw);
        find.Shore = island.beaches.validBeach;
        find.Shores = island.beaches.beaches.Count(beach => !beach.puddle && beach.length > longShore);
        var seen = spots.Count(spot => Vector3.Dot(spot.seaDirection.Flatten().Normalised(), towardsCamera) > 0.15f);
        find.InSight = seen / (float)Math.Max(1, spots.Count);
        find.FarHouse = spots.Count == 0 ? 0
            : island.village.houses.Max(house => spots.Min(spot => house.distanceField.SampleDistance(spot.position)));
        find.BelowLedge = spots.Count(spot => LiesBelowLedge(find, spot)) / (float)Math.Max(1, spots.Count);
        var wantedShores = level.Wish == "shores" ? 3 : level.Id == 1 ? 1 : 2;
        find.Score += 1.2f * Near(find.InSight, 0.6f, 0.4f)
            + 0.8f * Math.Min(1, find.Shore / (1.6f * level.Beach))   // ships find room even where others lie
            - 0.35f * Math.Abs(find.Shores - wantedShores)
            + 0.4f * Near(find.FarHouse, level.Wish == "far" ? level.Size.x : level.Size.x * 0.55f, level.Size.x * 0.5f)
            + 0.5f * island.navigationMesh.reachableFraction;
        if (level.Size.y > 1) find.Score += 0.9f * Math.Min(1, find.BelowLedge / wantedBelowLedge);
    }

    /// <summary>Whether a squad can leap off a ledge onto those who land at a spot of the shore.</summary>
    static bool LiesBelowLedge(Find find, LandingSpot spot)
    {
        var ground = find.Ground;
        var corner = spot.position.worldPosition.ToGround2D() + new Vector2(find.Level.Size.x / 2f);
        var (x, z) = ((int)MathF.Round(corner.X), (int)MathF.Round(corner.Y));
        for (var i = Math.Max(x - 1, 0); i <= Math.Min(x + 1, ground.GetLength(0) - 1); i++)
            for (var j = Math.Max(z - 1, 0); j <= Math.Min(z + 1, ground.GetLength(1) - 1); j++)
                if (ground[i, j] > 1) return true;
        return false;
    }

    /// <summary>How much two islands look the same, however they are turned; 0 if they have nothing in common.</summary>
    static float Likeness(Find one, Find other)
    {
        if (one.Level.Chapter != other.Level.Chapter) return one.Level.Size == other.Level.Size && Difference(one, other) < 0.08f ? 1 : 0;
        return 1.5f * Math.Max(0, 0.3f - Difference(one, other)) / 0.3f
            + 3 * Math.Max(0, 0.5f - Difference(one, other, asSeen: true)) / 0.5f;
    }

    /// <param name="asSeen">Whether the islands are compared as the camera first sees them. Otherwise they are turned in every way.</param>
    static float Difference(Find one, Find other, bool asSeen = false)
    {
        const int points = 8;
        var least = float.MaxValue;
        for (var turn = 0; turn < (asSeen ? 1 : 8); turn++)
        {
            var sum = 0f;
            for (var x = 0; x < points; x++)
                for (var z = 0; z < points; z++)
                {
                    var (u, v) = ((x + 0.5f) / points, (z + 0.5f) / points);
                    var (a, b) = (turn & 1) == 0 ? (u, v) : (v, u);
                    sum += Math.Abs(At(one.Ground, u, v) - At(other.Ground, (turn & 2) == 0 ? a : 1 - a, (turn & 4) == 0 ? b : 1 - b));
                }
            least = Math.Min(least, sum / points / points);
        }
        return least;

        static float At(float[,] ground, float u, float v) =>
            ground[(int)(u * ground.GetLength(0)), (int)(v * ground.GetLength(1))] is var height and not 0 ? 0.4f + 0.3f * height : 0;
    }
}
