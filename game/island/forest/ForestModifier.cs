namespace Varnhold.Skerrywar.Forestry;

/// <summary>What a forest can ask about a place.</summary>
public enum ModifierParameter
{
    /// <summary>0 far from cliffs and walls, 1 beside one.</summary>
    Cliff = 0,
    Wall = 1,

    WallDistance = 2,
    CliffDistance = 3,

    /// <summary>How closed in the place is.</summary>
    Coverage = 4,

    /// <summary>1 on land, 0 on the deck of a ship.</summary>
    Grass = 5,

    Height = 6,

    /// <summary>1 at the top of the island.</summary>
    RelativeHeight = 7,

    PerlinNoise = 8,
    HouseDistance = 9,

    /// <summary>1 at the door of a house.</summary>
    Door = 10,
}

public enum ModifierMode { Add = 0, Multiply = 1 }

/// <summary>A rule that changes a value of a forest by what a place is like.</summary>
/// <param name="inMin">The value that becomes <paramref name="outMin"/>. Values beyond it count like it.</param>
public readonly record struct ForestModifier(ModifierParameter parameter,
    ModifierMode mode, float inMin, float inMax, float outMin, float outMax)
{
    /// <summary>The distance that counts on an island without houses.</summary>
    const float farFromHouses = 100;

    public float Apply(float value, ref NavPos place, float noise)
    {
        var mapped = VectorUtility.Remap(Sample(ref place, noise), inMin, inMax, outMin, outMax);
        return mode == ModifierMode.Add ? value + mapped : value * mapped;
    }

    float Sample(ref NavPos place, float noise) => parameter switch
    {
        ModifierParameter.Cliff => place.cliff,
        ModifierParameter.Wall => place.wall,
        ModifierParameter.WallDistance => place.wallDistance,
        ModifierParameter.CliffDistance => place.cliffDistance,
        ModifierParameter.Coverage => 1 - place.island!.voxelSpace.GetNormalLinear(place.worldPosition).W,
        ModifierParameter.Grass => place.surfaceShade,
        ModifierParameter.Height => place.worldPosition.Y,
        ModifierParameter.RelativeHeight => place.worldPosition.Y / place.mesh!.bounds.Size.Y,
        ModifierParameter.PerlinNoise => noise,
        ModifierParameter.HouseDistance => Math.Min(farFromHouses, place.island!.village.DistanceToNearestHouse(place)),
        ModifierParameter.Door => DoorAt(ref place),
        _ => 0,
    };

    static float DoorAt(ref NavPos place)
    {
        var corners = place.triangle!.vertices;
        foreach (var house in place.island!.village.houses)
            for (var i = 0; i < 3; i++)
                if (corners[i] == house.doorVertex) return place.weights[i];
        return 0;
    }
}
