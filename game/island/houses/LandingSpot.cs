namespace Varnhold.Skerrywar;

/// <summary>A place where a ship can land.</summary>
public struct LandingSpot
{
    public NavPos position;

    /// <summary>The direction away from the island.</summary>
    public Vector3 seaDirection;

    /// <summary>The way along the shore to its nearer end; the length of the shore if it has none.</summary>
    public float endDistance;

    /// <summary>How near a house is: 1 right beside one, 0 from two units on.</summary>
    public float houseCloseness;

    /// <summary>How good the place is, for the raid to compare it with others.</summary>
    public float score;

    public Beach beach;

    /// <param name="way">The way along the shore from its beginning.</param>
    public LandingSpot(NavPos position, float way, Beach beach, Village village)
    {
        this.position = position;
        this.beach = beach;
        seaDirection = -position.cliffVector;
        endDistance = beach.loop ? beach.length : Math.Min(way, beach.length - way);
        houseCloseness = Maths.InverseLerp(2, 1, village.DistanceToNearestHouse(position));
    }
}
