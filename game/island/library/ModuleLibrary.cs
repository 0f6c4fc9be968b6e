/*
 * Puts together the catalogue of modules from which islands are laid out, and opens it in a scene.
 * AddTo sorts the possible lands by the heights at their four corners: sets of plain pieces are
 * generated by filters, while passages are listed by hand and kept out of those filters. Decorated
 * pieces such as caves and houses reuse the same lands, so they rival the plain ones, held in
 * check by the rules given with their set. The small factories below make the modules and rules;
 * the filters, IsPassage and the list of passages have to agree, or a land ends up with no piece
 * or with unintended ones.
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
    /// Corner heights, first the two at negative z, then the two at positive z. In the lowest cell
    /// 0 leaves a corner open, 1 makes only its lower end solid, and 2 both ends.
    /// </summary>
    static readonly Land flat = new(1, 1, 1, 1), cliff = new(1, 1, 2, 2), seaCliff = new(0, 0, 2, 2), highSeaCliff = new(0, 0, 3, 3), beach = new(0, 0, 1, 1);

    /// <summary>Builds the library in a scene.</summary>
    public static PlacementManager AddTo(Scene scene)
    {
        var library = new LibraryBuilder();
        library.Add(Air());
        library.AddBorder("Sea", [Plain("Sea", new(0, 0, 0, 0), atSea: true)], AtSeaLevel());
        library.AddSet("Skerries", [Skerry(1, 4, 0.5f), Skerry(2, 6, 0.9f), Skerry(3, 5, 0.35f)],
            AtSeaLevel(), Score(0.9f), new MaxCount { scope = MaxCount.Scope.Set, count = 1, perWidth = 0.25f });

        // Solid at all eight corners, so this fills the inside of the land; no side of it has
        // ground to walk on.
        library.AddSet("Rock", [Plain("Rock", new(2, 2, 2, 2))], Score(0.6f));
        library.AddSet("Meadows", [
            Plain("Meadow", flat),
            Maker("Meadow with flowers", flat).With(land => Scenery.Flowers(land, 1, 7)).Make(),
            Maker("Meadow with tufts", flat).With(land => Scenery.Flowers(land, 2, 3)).Make(),
            Maker("Meadow with stones", flat).With(land => Scenery.Columns(land, 3, 2, new(0.25f, -0.02f, 0.2f), 0.12f, 0.14f)).Make(),
        ], Score(1.3f));

        // The filters below leave out lands that are level throughout: height 0 comes from Air and
        // Sea, 1 from Meadows and 2 from Rock.
        var all = Land.All().ToArray();
        var passages = all.Where(IsPassage).ToArray();
        library.AddSet("Cliffs", [.. from land in all.Except(passages) where !land.Has(0) && land.Has(1) && land.Has(2) select Plain("Cliff", land, isJoined: false)]);
        // Lands with an open corner are used twice. Here they get no water lines and a minimum
        // height; as Beaches or Shores they get water lines and the rule for sea level. So (0, 0,
        // 1, 1) yields a Rim and a Beach, (0, 0, 2, 2) a Rim and a Shore.
        library.AddSet("Rims", [.. from land in all.Except(passages) where land.Has(0) && land.Highest > 0 from isJoined in Joints(land) select Plain("Rim", land, isJoined: isJoined)],
            new HeightRules { minHeightOffset = 1 });
        library.AddSet("Beaches", [.. from land in all.Except(passages) where land.Has(0) && land.Highest == 1 from isJoined in Joints(land) select Plain("Beach", land, atSea: true, isJoined)], AtSeaLevel());
        library.AddSet("Shores", [.. from land in all.Except(passages) where land.Has(0) && land.Highest == 2 from isJoined in Joints(land) select Plain("Shore", land, atSea: true, isJoined)], AtSeaLevel());
        // Since IsPassage takes these lands out of the generated sets, this list is their only
        // source. A change to either calls for a change to the other.
        library.AddSet("Passages", [
            Plain("Ravine", new(1, 2, 2, 1), isJoined: false),
            Plain("Isthmus", new(1, 0, 0, 1), atSea: true),
            Plain("Bridge", new(1, 0, 0, 1)),
            Plain("Bridge", new(1, 0, 0, 1), isJoined: false),
            Plain("Ledge", new(1, 0, 2, 1), isJoined: false),
            Plain("Ledge", new(1, 0, 2, 1), atSea: true, isJoined: false),
        ]);
        library.AddSet("Stairs", [Stairs()], new ForcedNavigability());
        // Has the same land as one of the plain cliffs and so can take its place, at most once.
        library.AddSet("Caves", [
            Maker("Cave", cliff).With(land => Scenery.Cave(land, 0, 0.42f)).Make(),
        ], new ForcedNavigability(), new CaveRule(), new MaxCount { scope = MaxCount.Scope.Set, count = 1 });
        // A column needs as many cells as its highest corner says, to include the ground on top:
        // two for height 2, three for height 3.
        library.AddSet("Waterfalls", [
            new ModuleMaker("Waterfall").Column(seaCliff, 2, atSea: true).With(land => Scenery.Waterfall(land, 1, -0.1f)).Make(),
            new ModuleMaker("High waterfall").Column(highSeaCliff, 3, atSea: true).With(land => Scenery.Waterfall(land, 2, -0.1f)).Make(),
        ], new WaterfallRule(), new MaxCount { scope = MaxCount.Scope.Set, count = 1 });
        library.AddSet("Houses", [
            Maker("Hut", flat).Add(Buildings.House(1, 1, new(0.62f, 0.46f), 0.85f, hasTurf: true)).Make(),
            Maker("Cottage", flat).Add(Buildings.House(2, 2, new(0.86f, 0.53f), 1, hasTurf: false)).Make(),
            new ModuleMaker("Longhouse").Column(flat).Column(flat, z: 1).Add(Longhouse()).Make(),
        ], new HouseSet());
        // The high score has no effect until something enables the set, because it starts out
        // disabled.
        library.AddSet("Checkpoint", [Maker("Standing stones", flat).With(Scenery.Checkpoint).Make()],
            Score(20), new ForcedNavigability(), new MaxCount { scope = MaxCount.Scope.Set, count = 1 }).defaultState = ModuleSet.DefaultState.Disabled;
        return library.Open(scene);
    }

    static HeightRules AtSeaLevel() => new() { maxHeightFactor = 0 };

    static ScoreModifier Score(float factor) => new() { factor = factor };

    static ModuleMaker Maker(string name, Land land) => new ModuleMaker(name).Column(land);

    static Module Air()
    {
        // Without water lines, unlike Sea, though the land is the same.
        var air = Plain("Air", new(0, 0, 0, 0));
        air.empty = true;
        return air;
    }

    /// <summary>
    /// The name carries the land and the joint, which tells apart pieces that differ only in these.
    /// A beach is added only in the water, where corners of height 0 and 1 occur together; a shore
    /// such as (0, 0, 2, 2) gets none.
    /// </summary>
    static Module Plain(string name, Land land, bool atSea = false, bool isJoined = true) =>
        new ModuleMaker($"{name} {land}{(isJoined ? "" : " apart")}").Column(land, atSea: atSea, isJoined: isJoined)
            .Beach(atSea && land.Has(0) && land.Has(1) ? 0.8f : 0).Make();

    /// <summary>Where only two corners that face each other are solid, there is a piece in which they touch, and one in which they don't.</summary>
    static bool[] Joints(Land land) => land.IsSaddle(0) || land.IsSaddle(1) ? [true, false] : [true];

    /// <summary>
    /// Two cases. Either one diagonal pair stands at 1 and the rest at 0, as in (1, 0, 0, 1); or a
    /// diagonal pair is at 1, some corner is at 2, and no two corners along a side are both 1, as
    /// in (1, 2, 2, 1) or (1, 0, 2, 1). A land like (1, 1, 2, 1) fails the last test and stays a
    /// plain cliff.
    /// </summary>
    static bool IsPassage(Land land) => land.IsSaddle(0) && land.Highest == 1 || land is { a: 1, d: 1 } or { b: 1, c: 1 } && land.Has(2) && !(land.a == 1 && land.b == 1) && !(land.c == 1 && land.d == 1) && !(land.a == 1 && land.c == 1) && !(land.b == 1 && land.d == 1);

    /// <summary>
    /// Its land is that of the open sea, so it fits wherever Sea does. The 0.3 added to the height
    /// makes up for starting 0.3 below zero.
    /// </summary>
    static Module Skerry(int seed, int columns, float height) =>
        new ModuleMaker("Skerry").Column(new(0, 0, 0, 0), atSea: true)
            .With(land => Scenery.Columns(land, seed, columns, new(0, -0.3f, 0), 0.25f, height + 0.3f)).Make();

    static SceneObject Longhouse()
    {
        // The module has columns at z 0 and 1. The house is centred between them and turned, so
        // that its ridge runs along z over both.
        var house = Buildings.House(3, 3, new(1.5f, 0.6f), 1.1f, hasTurf: true, new(0, 0, 0.5f));
        house.Transform.LocalEuler = new(0, 90, 0);
        return house;
    }

    /// <summary>Steps up a cliff, from the cell before it.</summary>
    static Module Stairs()
    {
        // Positions along z, except half, which is half the width of the steps. The cliff's cell
        // begins at -0.5, so the steps start well inside the cell before it.
        const float top = 0, foot = -1.2f, half = 0.3f, margin = 0.05f;
        // Both columns have their own ways, so what can be walked on is laid out by the calls
        // below. The cliff takes two cells because its upper ground lies in the second.
        var maker = new ModuleMaker("Stairs").Column(flat, z: -1, hasOwnWays: true).Column(cliff, 2, hasOwnWays: true)
            .With(land => Scenery.Stairs(land, foot, top));
        // Before the steps, up the steps, and to both sides below and above them
        maker.Way(new(-0.5f, 0, -1.5f), new(0, 0, -1.5f), new(0.5f, 0, -1.5f), new(half, 0, foot), new(-half, 0, foot));
        // Climbs from height 0 to 1 over a length of 1.3. Its corners repeat those of the ground
        // before it and above it, so that the surfaces join.
        maker.Way(new(-half, 0, foot), new(half, 0, foot), new(half, 1, 0.1f), new(-half, 1, 0.1f));
        // Each strip narrows towards the foot of the steps and stops short of the cliff face by
        // the margin. Its inner edge is apart from the slope, so the steps are entered from the
        // front.
        foreach (var side in (float[])[-1, 1])
            maker.Way(new(side * 0.5f, 0, -1.5f), new(side * 0.5f, 0, -1), new(side * 0.5f, 0, -0.5f), new(side * 0.5f, 0, -margin), new(side * 0.49f, 0, -margin), new(side * half, 0, foot));
        // The upper ground keeps the margin from the edge too, and draws back to 0.1 where the
        // steps arrive.
        maker.Way(new(-0.5f, 1, margin), new(-half, 1, 0.1f), new(half, 1, 0.1f), new(0.5f, 1, margin), new(0.5f, 1, 0.5f), new(0, 1, 0.5f), new(-0.5f, 1, 0.5f));
        return maker.Make();
    }
}
