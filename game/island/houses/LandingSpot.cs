namespace Varnhold.Skerrywar;

/// <summary>A place where a ship can land.</summary>
public struct LandingSpot
{
    public NavPos position;

    /// <summary>Away from the island.</summary>
    public Vector3 seaDirection;

    /// <summary>Along the shore to its nearer end; all of the shore if it has none.</summary>
    public float endDistance;

    /// <summary>1 right beside a house, 0 from two units on.</summary>
    public float houseCloseness;

    /// <summary>For the raid to compare places.</summary>
    public float score;

    public Beach beach;

    /// <param name="way">Along the shore from its beginning.</param>
    public LandingSpot(NavPos position, float way, Beach beach, Village village)
    {
        this.position = position;
        this.beach = beach;
        seaDirection = -position.cliffVector;
        endDistance = beach.loop ? beach.length : Math.Min(way, beach.length - way);
        houseCloseness = Maths.InverseLerp(2, 1, village.DistanceToNearestHouse(position));
    }
}
