using Varnhold.SetRules;
using Varnhold.Skerrywar;

namespace Varnhold;

/// <summary>Everything that islands are made of.</summary>
public static class ModuleLibrary
{
    public static PlacementManager AddTo(Scene scene)
    {
        var sets = new SceneObject("Sets");
        var manager = new PlacementManager { setsRoot = sets.Transform };
        scene.Add(new SceneObject("Module Library") { manager, sets });

        Add("Air", [Make("Air", new(0, 0, 0, 0))]).Get<Module>()?.ToString();
        manager.libraryModules[0].empty = true;
        var sea = Add("Sea", [Make("Sea", new(0, 0, 0, 0), atSea: true)], new HeightRules { maxHeightFactor = 0 });
        manager.edgeModules = sea.Add(new EdgeModules());

        Add("Rock", [Make("Rock", new(2, 2, 2, 2))], new ScoreModifier { factor = 0.5f });
        Add("Ground", [Make("Ground", new(1, 1, 1, 1))], new ScoreModifier { factor = 2 });
        Add("Cliffs", [.. from land in Land.All() where !land.Has(0) && land.Has(1) && land.Has(2) select Make("Cliff", land, isJoined: false)]);
        Add("Rims", [.. from land in Land.All() where land.Has(0) && land.Highest > 0 from joined in Joints(land) select Make("Rim", land, isJoined: joined)],
            new HeightRules { minHeightOffset = 1 });
        Add("Shores", [.. from land in Land.All() where land.Has(0) && land.Highest > 0 from joined in Joints(land) select Make("Shore", land, atSea: true, isJoined: joined)],
            new HeightRules { maxHeightFactor = 0 });
        Add("Ramps", [Make("Ramp", new(1, 1, 2, 2), 2)], new ForcedNavigability());
        Add("Houses", [.. Enumerable.Range(1, 3).Select(i => House("House " + i, i))], new HouseSet());
        manager.OnPostprocessScene();
        return manager;

        SceneObject Add(string name, Module[] modules, params SetRule[] rules)
        {
            var set = new SceneObject(name) { new ModuleSet { boxes = [Box.Between(new(-1, -1, -1), new(modules.Length * 2, 5, 1))] } };
            set.Transform.LocalPosition = new(0, 0, sets.Children.Count * 4);
            sets.Add(set);
            foreach (var rule in rules) set.Add(rule);
            for (var i = 0; i < modules.Length; i++)
            {
                modules[i].Object.Transform.LocalPosition = new(i * 2, 0, 0);
                set.Add(modules[i].Object);
                manager.libraryModules.Add(modules[i]);
            }
            return set;
        }
    }

    static bool[] Joints(Land land) => land.IsSaddle(0) || land.IsSaddle(1) ? [true, false] : [true];

    static Module House(string name, int coins)
    {
        var module = Make(name, new(1, 1, 1, 1));
        module.GetModel().Add(new House { houseType = coins, coins = coins });
        return module;
    }

    static Module Make(string name, Land land, int storeys = 1, bool atSea = false, bool isJoined = true)
    {
        var module = new Module();
        _ = new SceneObject($"{name} {land}{(isJoined ? "" : " apart")}") { module };
        var isWalkable = !(land.IsSaddle(0) && !isJoined);
        LandCells.Fill(module, land, storeys, atSea, isWalkable, isJoined);
        if (atSea && land.Has(1) && land.Has(0)) module.beachValue = 0.8f;
        for (var i = 0; i < 8; i++)
            module.orientedModules.Add(new(module, new(Vector3.Zero, new(i < 4 ? 1 : -1, 1, 1), new(0, i % 4 * 90, 0)), i));
        return module;
    }
}
