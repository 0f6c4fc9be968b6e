namespace Varnhold.Skerrywar;

/// <summary>Leads an agent around the houses that stand in his way.</summary>
/// <remarks>The shortest ways lead through houses, since the ground below them can be walked on.</remarks>
public struct Detour
{
    /// <summary>Seconds for which an agent remembers which way round he went, so that he does not turn back half-way.</summary>
    const float memory = 0.3f;

    /// <summary>Seconds after which an agent goes through the house after all, since others may block the way around it.</summary>
    const float patience = 1;

    /// <summary>When the detour began, and when it is over if no house stands in the way until then.</summary>
    double start, end;

    /// <summary>1 to go around clockwise as seen from above, −1 for the other way, 0 outside of any detour.</summary>
    int turn;

    public void Lead(NavPos place, ref Vector3 heading)
    {
        if (place.island is not { } island) return;
        if (Time.Now > end) (turn, start) = (0, Time.Now);
        var way = heading;
        foreach (var house in island.village.houses)
            if (house.TurnAside(place.position, ref way, ref turn)) end = Time.Now + memory;
        if (Time.Now < start + patience || heading.Equals(Vector3.Zero)) heading = way;
    }
}
