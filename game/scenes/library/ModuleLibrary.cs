/*
 * Fills a LibraryBuilder with modules and the sets and rules that govern them, and returns the
 * PlacementManager that holds them. Build runs the Add methods in a fixed order, then Finish
 * closes the library. AddLand derives the edges of land from the columns that Land.All yields,
 * while passages, stairs, caves, houses and landmarks are listed by hand. The short helpers wrap
 * ModuleMaker or make a new rule on each call; Stairs and Steps also lay out their own ways.
 */
using Varnhold.SetRules;

namespace Varnhold;

/// <summary>Everything that islands are made of.</summary>
/// <remarks>
/// The land follows from how high the ground stands at the corners of a cell, so there is a piece for every case. What
/// gives an island its face are the pieces beside these: they fit into the same places and compete by their scores.
/// </remarks>
public static class ModuleLibrary
{
    /// <summary>
    /// Corners run south-west, south-east, north-west, north-east, so 1, 1, 2, 2 is low in the
    /// south and high in the north. Stairs and Steps count on this: they climb towards positive z.
    /// </summary>
    static readonly Land nothing = new(0, 0, 0, 0), flat = new(1, 1, 1, 1),
        cliff = new(1, 1, 2, 2), seaCliff = new(0, 0, 2, 2), beach = new(0, 0, 1, 1);

    /// <summary>Builds the library in a scene.</summary>
    public static PlacementManager AddTo(Scene scene)
    {
        var built = Build();
        scene.Add(built.Object);
        return built;
    }

    /// <summary>Builds the library. This may run on any thread, since nobody else knows of it until it is put into a scene.</summary>
    public static PlacementManager Build()
    {
        // The builder registers modules in the order of these calls. Finish has to follow them
        // all, since it postprocesses the manager and then deactivates the sets.
        var library = new LibraryBuilder();
        AddSea(library);
        AddLand(library);
        AddCharacter(library);
        AddHouses(library);
        library.AddSet("Checkpoint", [On(flat, "Standing stones", Scenery.Checkpoint)], Score(20), new ForcedNavigability(), AtMost(1))
            .defaultState = ModuleSet.DefaultState.Disabled;
        AddLandmarks(library);
        return library.Finish();
    }

    internal static void AddSea(LibraryBuilder library)
    {
        // Air and Sea have the same four zeros; only the empty flag and atSea tell them apart.
        var air = Plain("Air", nothing);
        air.empty = true;
        library.Add(air);
        library.AddBorder("Sea", [Plain("Sea", nothing, atSea: true)], AtSeaLevel(), Score(1.4f));
        library.AddSet("Skerries", [Skerry(1, 4, 0.5f), Skerry(2, 6, 0.9f), Skerry(3, 5, 0.35f)], AtSeaLevel(), AtMost(1, perWidth: 0.25f));
    }

    internal static void AddLand(LibraryBuilder library)
    {
        library.AddSet("Rock", [Plain("Rock", new(2, 2, 2, 2))], Score(0.5f));
        library.AddSet("Meadows", Meadows(), Score(1.1f), new HeightRules { minHeightOffset = 1 });
        // Beaches would be mere strips without land behind them.
        library.AddSet("Lowlands", Meadows(), Score(1.3f), AtSeaLevel(), new BeachWish());

        // Of the 21 columns that Land.All yields, three are passages. AddCharacter lists these by
        // hand, so keeping them here would add them a second time.
        var all = Land.All().Where(land => !land.IsPassage).ToArray();
        AddEdges("cliffs", "Cliff", land => !land.Has(0) && land.Has(1) && land.Has(2));
        // Rims, beaches and shores all have a corner of 0. Rims are made without water and get a
        // minHeightOffset of 1; the other two stand in the sea and are told apart by their highest
        // corner. So 0011 makes a rim and a beach, 0022 a rim and a shore.
        AddEdges("rims", "Rim", land => land.Has(0) && land.Highest > 0, atSea: false,
            () => new HeightRules { minHeightOffset = 1 }, () => new RisingLand(), () => new BroadLand());
        AddEdges("beaches", "Beach", land => land.Has(0) && land.Highest == 1, atSea: true,
            AtSeaLevel, () => new BeachWish(), () => new BroadLand(), () => new ForcedNavigability());
        AddEdges("shores", "Shore", land => land.Has(0) && land.Highest == 2, atSea: true, AtSeaLevel);

        // Adds edges of land. Those that run straight on are a little more wanted than bends, and these more than corners that stand out.
        void AddEdges(string names, string name, Predicate<Land> belongs, bool atSea = false, params Func<SetRule>[] rules)
        {
            // The three tests put each column into exactly one set: a straight one has its highest
            // corner at least twice, so it can't bulge, and the second test takes what is left.
            // 0011 is straight, 0111 bent, 0001 bulging.
            Add("Straight ", land => land.IsStraight, 1);
            Add("Bent ", land => !land.IsStraight && !land.IsBulge, 0.95f);
            Add("Bulging ", land => land.IsBulge, 0.85f);

            void Add(string kind, Predicate<Land> shape, float score)
            {
                // Joints makes two modules of a column like 0220, one joined and one apart, but
                // only one of 0011.
                var edges = all.Where(land => belongs(land) && shape(land))
                    .SelectMany(static land => land.Joints, static (land, isJoined) => (land, isJoined)).ToList();
                var modules = edges.ConvertAll(edge => Plain(name, edge.land, atSea, edge.isJoined));
                // Beaches pass this test but gain nothing, as their highest corner is 1. Shores
                // get a second module for each edge.
                if (atSea)
                    modules.AddRange(edges.Where(static edge => edge.land.Highest == 2)
                        .Select(edge => WithBreakers(name, edge.land, edge.isJoined)));
                var set = library.AddSet(kind + names, modules, Score(score));
                // Rules come as functions because this runs for three sets, and each needs rule
                // objects of its own.
                foreach (var rule in rules) set.Object.Add(rule());
            }
        }
    }

    /// <summary>
    /// Makes new modules on each call, since AddSet puts a module's object into the row of its set
    /// and AddLand fills two sets from here.
    /// </summary>
    static Module[] Meadows() =>
    [
        Plain("Meadow", flat),
        On(flat, "Meadow with stones", land => Scenery.Columns(land, 3, 2, new(0.25f, -0.02f, 0.2f), 0.12f, 0.14f)),
    ];

    static void AddCharacter(LibraryBuilder library)
    {
        // In the ravine, 1221, the corners of 2 stay apart, which leaves a way between the corners
        // of 1. In the bridge, 1001, the corners of 1 touch; in the broken one they don't. For a
        // ledge, 1021, isJoined changes nothing, as neither storey has a saddle.
        library.AddSet("Passages", [
            Plain("Ravine", new(1, 2, 2, 1), isJoined: false),
            Plain("Isthmus", new(1, 0, 0, 1), atSea: true),
            Plain("Bridge", new(1, 0, 0, 1)),
            Plain("Broken bridge", new(1, 0, 0, 1), isJoined: false),
            Plain("Ledge", new(1, 0, 2, 1)),
            Plain("Ledge", new(1, 0, 2, 1), atSea: true),
        ]);
        library.AddSet("Stairs", [Stairs(), Steps()], new ForcedNavigability(), new CaveRule(),
            Score(1.3f), new MaxCount { scope = MaxCount.Scope.Set, count = 1, perHeight = 1 });
        library.AddSet("Caves", [
            new ModuleMaker("Cave").Column(cliff, isOpen: true).With(land => Scenery.Cave(land, foot: -0.02f, height: 0.38f)).Make(),
            new ModuleMaker("Sea cave").Column(seaCliff, atSea: true, isOpen: true)
                .With(land => Scenery.Cave(land, foot: -0.5f, height: 0.32f)).Make(),
        ], new CaveRule(), Score(0.45f), AtMost(1));
        // Corners of 3 lie beyond the range of Land.All, so the high column is written out.
        // LandPlan clamps height minus storey to 0 to 2: storeys 0, 1 and 2 see 2, 2 and 1, so the
        // ground lies in the third cell.
        library.AddSet("Waterfalls", [
            new ModuleMaker("Waterfall").Column(seaCliff, 2, atSea: true)
                .With(land => Scenery.Waterfall(land, 1, -0.2f)).Add(Scenery.Splash()).Make(),
            new ModuleMaker("High waterfall").Column(new(0, 0, 3, 3), 3, atSea: true)
                .With(land => Scenery.Waterfall(land, 2, -0.2f)).Add(Scenery.Splash()).Make(),
        ], new WaterfallRule(), Score(0.45f), AtMost(1));
        library.AddSet("Rubble", [
            On(cliff, "Rubble", land => Scenery.Columns(land, 4, 4, new(0.1f, -0.03f, -0.18f), 0.2f, 0.34f)),
            On(cliff, "Rubble", land => Scenery.Columns(land, 5, 3, new(-0.2f, -0.03f, -0.15f), 0.14f, 0.5f)),
        ], AtMost(1, perWidth: 0.25f));
        library.AddSet("Boats", [
            new ModuleMaker("Boat").Column(beach, atSea: true).With(land => Scenery.Boat(land, new(0.05f, -0.01f, 0.33f), 0.4f)).Make(),
        ], AtSeaLevel(), new ForcedNavigability(), AtMost(1));
        library.AddSet("Gardens", [On(flat, "Garden", Scenery.Garden)], new ForcedNavigability(), AtMost(1));
    }

    /// <summary>
    /// What only some islands of voyages have. It comes last in the library, or the islands of chapters would grow otherwise from their
    /// seeds.
    /// </summary>
    static void AddLandmarks(LibraryBuilder library)
    {
        library.AddSet("Cairns", [
            On(flat, "Cairn", static land => Scenery.Cairn(land, new(0.12f, 0, 0.1f), 1)),
            On(flat, "Two cairns", static land =>
            {
                Scenery.Cairn(land, new(-0.14f, 0, 0.12f), 0.85f);
                Scenery.Cairn(land, new(0.2f, 0, -0.16f), 0.55f);
            }),
        ], Score(5), new NotNextToSelf { mode = NotNextToSelf.Mode.Set, innerMargin = 0 }, AtMost(1, perWidth: 0.25f))
            .defaultState = ModuleSet.DefaultState.Disabled;
        library.AddSet("Crags", [
            On(cliff, "Crag", static land => Scenery.Crag(land, 2, -0.1f, 1.34f)),
            On(cliff, "Broad crag", static land => Scenery.Crag(land, 5, 0.12f, 1.2f)),
        ], Score(4), new ProfileLimits(), new NoMirrors(), AtMost(1, perWidth: 0.4f)).defaultState = ModuleSet.DefaultState.Disabled;
    }

    static void AddHouses(LibraryBuilder library)
    {
        library.AddSet("Houses", [
            House("Hut", Buildings.House(1, 1, new(0.62f, 0.46f), 0.85f, hasTurf: true)),
            House("Cottage", Buildings.House(2, 2, new(0.86f, 0.53f), 1, hasTurf: false)),
        ], new HouseSet());
        library.AddSet("Halls", [new ModuleMaker("Hall").Column(flat).Column(flat, z: 1).Add(Buildings.Hall()).Make()],
            new HouseSet { priority = 0 }, Score(0.5f), AtMost(1));
    }

    static HeightRules AtSeaLevel() => new() { maxHeightFactor = 0 };

    static ScoreModifier Score(float factor) => new() { factor = factor };

    static MaxCount AtMost(int count, float perWidth = 0) => new() { scope = MaxCount.Scope.Set, count = count, perWidth = perWidth };

    static Module Plain(string name, Land land, bool atSea = false, bool isJoined = true) =>
        new ModuleMaker($"{name} {land}{(isJoined ? "" : " apart")}").Column(land, atSea: atSea, isJoined: isJoined).Make();

    /// <summary>
    /// The seed reads the corners as digits in base 3, so columns with heights from 0 to 2 each
    /// have their own: 0022 gives 6 + 2 = 8. The joined and the separate variant share it.
    /// </summary>
    static Module WithBreakers(string name, Land land, bool isJoined) =>
        new ModuleMaker($"{name} {land}{(isJoined ? "" : " apart")} with broken columns").Column(land, atSea: true, isJoined: isJoined)
            .With(shape => Scenery.Breakers(shape, new(land, 0, isJoined), seed: land.a * 27 + land.b * 9 + land.c * 3 + land.d)).Make();

    static Module On(Land land, string name, Action<Sculpture> scenery) => new ModuleMaker(name).Column(land).With(scenery).Make();

    static Module House(string name, SceneObject house) => new ModuleMaker(name).Column(flat).Add(house).Make();

    /// <summary>
    /// The columns start at -0.3, so 0.3 is added for their tops to end at the given height: -0.3 +
    /// 0.8 = 0.5. The obstacle repeats these bounds and has to change with them.
    /// </summary>
    static Module Skerry(int seed, int columns, float height) =>
        new ModuleMaker("Skerry").Column(nothing, atSea: true)
            .With(land => Scenery.Columns(land, seed, columns, new(0, -0.3f, 0), 0.25f, height + 0.3f))
            .Obstacle(new(-0.25f, -0.3f, -0.25f), new(0.25f, height, 0.25f)).Make();

    /// <summary>
    /// Half the width of a flight, and the distance that ways keep from the cliff's line at z = 0.
    /// </summary>
    const float halfSteps = 0.3f, margin = 0.05f;

    /// <summary>Stairs that lead up a cliff from the cell before it.</summary>
    static Module Stairs()
    {
        // The module covers two cells, z from -1.5 to 0.5, so the flight can rise by 1 over a run
        // of 1.3.
        const float foot = -1.2f, top = 0.1f;
        var maker = new ModuleMaker("Stairs").Column(flat, z: -1, hasOwnWays: true).Column(cliff, 2, hasOwnWays: true)
            .With(land => Scenery.Stairs(land, foot, 0, edge: 0));
        Flight(maker, -1.5f, foot, top);
        // The ground beside the flight: for side 0.5 it starts at the flight's foot, x = 0.3, and
        // follows the module's side at x = 0.5 to just before the cliff.
        foreach (var side in (float[])[-0.5f, 0.5f])
            maker.Way(new(side * 2 * halfSteps, 0, foot), new(side, 0, -1.5f), new(side, 0, -1),
                new(side, 0, -0.5f), new(side, 0, -margin), new(side * 0.98f, 0, -margin));
        maker.Way(new(0, 1, 0.5f), new(-0.5f, 1, 0.5f), new(-0.5f, 1, margin),
            new(-halfSteps, 1, top), new(halfSteps, 1, top), new(0.5f, 1, margin), new(0.5f, 1, 0.5f));
        return maker.Make();
    }

    /// <summary>Steps cut into a cliff, for places without room before it.</summary>
    static Module Steps()
    {
        // Everything fits into one cell, so the rise of 1 has a run of only 0.88. The notch, as
        // wide as the flight, makes room for the part behind z = 0.
        const float foot = -0.44f, top = 0.44f;
        var maker = new ModuleMaker("Steps").Column(cliff, 2, hasOwnWays: true, notch: halfSteps)
            .With(land => Scenery.Stairs(land, foot, top, edge: 0));
        Flight(maker, -0.5f, foot, top);
        maker.Way(new(-halfSteps, 1, top), new(halfSteps, 1, top), new(0.5f, 1, 0.5f), new(0, 1, 0.5f), new(-0.5f, 1, 0.5f));
        foreach (var side in (float[])[-1, 1])
        {
            maker.Way(new(side * 0.5f, 0, -0.5f), new(side * 0.5f, 0, -margin),
                new(side * 0.48f, 0, -margin), new(side * halfSteps, 0, foot));
            // The upper ground keeps a margin from the notch, x = 0.35 against 0.3, and reaches
            // its edge only at the top, to share a corner with the landing.
            maker.Way(new(side * 0.5f, 1, 0.5f), new(side * 0.5f, 1, margin),
                new(side * (halfSteps + margin), 1, margin), new(side * halfSteps, 1, top));
        }
        return maker.Make();
    }

    /// <summary>The way from the southern side of a module to the foot of its steps, and up.</summary>
    static void Flight(ModuleMaker maker, float south, float foot, float top)
    {
        // Both outlines use the same two foot corners, so they meet along a whole edge, 0.6 wide.
        // Callers repeat the corners at foot and top in their own ways, so these must change
        // together.
        maker.Way(new(-halfSteps, 0, foot), new(-0.5f, 0, south), new(0, 0, south), new(0.5f, 0, south), new(halfSteps, 0, foot));
        maker.Way(new(-halfSteps, 0, foot), new(halfSteps, 0, foot), new(halfSteps, 1, top), new(-halfSteps, 1, top));
    }
}
