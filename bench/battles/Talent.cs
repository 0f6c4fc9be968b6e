namespace Bench.Battles;

/// <summary>How well a player leads his squads.</summary>
enum Talent
{
    /// <summary>Knows the game, without finesse.</summary>
    Sensible,

    /// <summary>Thinks faster, takes squads that are nearly beaten out of the fight, and puts archers on high ground.</summary>
    Good,

    /// <summary>Sees what happens two to four seconds late, and often forgets skills and houses.</summary>
    Casual,

    /// <summary>As late, sends everybody to the nearest raiders, and always takes along those who joined first.</summary>
    Mediocre,
}
