namespace Varnhold.Skerrywar;

/// <summary>The layers of the world by name, and the masks for what is asked of them again and again.</summary>
public static class GameLayers
{
    /// <summary>A layer that was looked up once.</summary>
    public sealed class Layer(string name)
    {
        public readonly string name = name;

        /// <summary>−1 for a name that no layer has.</summary>
        public readonly int number = Engine.Layer.Named(name);

        public readonly int mask = Engine.Layer.Mask(name);
    }

    static readonly string[] names =
    [
        "Modules", "Voxels", "Background", "Mirror", "Houses", "Landings", "Longships", "LongshipModules", "EnBodies", "ViBodies",
        "EnShields", "ViShields", "EnProjectiles", "ViProjectiles", "ArrowBlocker", "Debris", "Blood", "Standards", "Campaign", "Cursors",
        "Sparks",
    ];

    static GameLayers()
    {
        const int first = 8;   // the ones before are the engine's and the interface's
        for (var i = 0; i < names.Length; i++) Engine.Layer.Define(first + i, names[i]);
        modules = new("Modules");
        voxels = new("Voxels");
        background = new("Background");
        mirror = new("Mirror");
        houses = new("Houses");
        landings = new("Landings");
        longships = new("Longships");
        longshipModules = new("LongshipModules");
        debris = new("Debris");
        enBodies = new("EnBodies");
        viBodies = new("ViBodies");
        enShields = new("EnShields");
        viShields = new("ViShields");
        enProjectiles = new("EnProjectiles");
        viProjectiles = new("ViProjectiles");
        arrowBlocker = new("ArrowBlocker");
        blood = new("Blood");
        cursors = new("Cursors");
        standards = new("Standards");
        sparks = new("Sparks");
        sightBlockersMask = Engine.Layer.Mask("Voxels", "Houses", "ArrowBlocker");
        moduleSurfacesMask = Engine.Layer.Mask("Modules", "LongshipModules");
        shipBlockersMask = Engine.Layer.Mask("Modules", "Houses");
        selectionMask = Engine.Layer.Mask("Modules", "EnBodies", "Longships", "Houses", "Standards");
        cursorMask = Engine.Layer.Mask("Modules", "Houses");
    }

    public static readonly Layer modules, voxels, background, mirror, houses, landings, longships, longshipModules, debris;

    /// <summary>The layers of defenders ("en") and raiders ("vi").</summary>
    public static readonly Layer enBodies, viBodies, enShields, viShields, enProjectiles, viProjectiles;

    public static readonly Layer arrowBlocker, blood;

    /// <summary>The layer of the balls that gamepads roll over an island.</summary>
    public static readonly Layer cursors;

    /// <summary>The layer of the flags that heroes carry.</summary>
    public static readonly Layer standards;

    /// <summary>The layer of what glitters in menus, which only a view of their own shows.</summary>
    public static readonly Layer sparks;

    /// <summary>The layers that nobody can see or shoot through.</summary>
    public static readonly int sightBlockersMask;

    /// <summary>The layers that soldiers stand on, ashore and aboard.</summary>
    public static readonly int moduleSurfacesMask;

    /// <summary>The layers that no ship gets through.</summary>
    public static readonly int shipBlockersMask;

    /// <summary>The layers that a player points at to choose a squad.</summary>
    public static readonly int selectionMask;

    /// <summary>The layers that a gamepad's cursor rolls over.</summary>
    public static readonly int cursorMask;
}
