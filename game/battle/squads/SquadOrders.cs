namespace Varnhold.Skerrywar;

/// <summary>Carries out what the player tells a squad to do. Another squad that stands in the way makes room.</summary>
public static class SquadOrders
{
    /// <summary>Squads that are no further apart than this exchange their spots.</summary>
    const float nextDoor = 1.5f;

    /// <summary>
    /// How much the way from the new spot back to the squad that comes counts, when a squad that makes room looks for a spot.
    /// </summary>
    const float wayBackWeight = 0.2f;

    /// <summary>A spot this far from the nearest raiders is as safe as any other.</summary>
    const float safeDistance = 4;

    /// <summary>Sends a squad to a spot.</summary>
    /// <remarks>Each soldier asks for his way there in every frame, see <see cref="EnglishPatherAgent.SampleOrder"/>.</remarks>
    public static void OrderMove(EnglishSquad squad, NavSpot spot)
    {
        if (!squad.navSpotController.CanMove || !spot.IsAlive())
        {
            AudioEventWrapper.PostEvent("Sfx/Squad/Refuse", squad.HeroAgent);
            return;
        }
        MoveOrDisplace(squad, spot, drawRoute: true);
        AudioEventWrapper.PostEvent(squad.template.moveSound, squad.HeroAgent);
        AudioEventWrapper.PostEvent("UI/InGame/UnitMove");
        SquadSelector.Instance.SelectSquad(null, playSound: false);
    }

    /// <summary>Lets the squad stay where its hero is.</summary>
    public static void Stop(EnglishSquad squad) => MoveOrDisplace(squad, squad.HeroNavSpot!, drawRoute: false);

    public static void MoveOrDisplace(EnglishSquad squad, NavSpot spot, bool drawRoute)
    {
        var own = squad.navSpotController;
        if (spot.GetController() is { } holder && holder != own) holder.MoveTo(RoomFor(squad, spot), drawRoute: true);
        own.MoveTo(spot, drawRoute);
    }

    /// <summary>The spot to which a squad goes that has to make room for another one.</summary>
    static NavSpot? RoomFor(EnglishSquad squad, NavSpot spot)
    {
        var own = squad.navSpotController.NavSpot;
        if (own is not null && Distance(own, spot) <= nextDoor) return own;
        var best = own;
        var lowest = float.MaxValue;
        foreach (var candidate in spot.navSpotter.spots)
        {
            if (candidate == spot || candidate != own && candidate.HasController()) continue;
            var cost = Distance(spot, candidate) + Danger(squad, candidate)
                + (own is null ? 0 : wayBackWeight * Distance(own, candidate));
            if (cost < lowest) (best, lowest) = (candidate, cost);
        }
        return best;
    }

    static float Distance(NavSpot a, NavSpot b) => b.distanceField.GetDistance(a.vertex);

    /// <summary>How dangerous a spot is: 1 where raiders stand, 0 far from all of them.</summary>
    static float Danger(EnglishSquad squad, NavSpot spot) =>
        squad.faction.enemy.FlowField is { } field ? 1 - Math.Clamp(field.GetDistance(spot.vertex) / safeDistance, 0, 1) : 0;

    /// <summary>Lets two squads exchange their spots. If the first has none to give, the other makes room.</summary>
    public static void SwapSquads(EnglishSquad squad, NavSpotController other)
    {
        if (other.NavSpot is not { } spot) return;
        if (squad.navSpotController.NavSpot is { } ownSpot) other.MoveTo(ownSpot, drawRoute: true);
        MoveOrDisplace(squad, spot, drawRoute: true);
        AudioEventWrapper.PostEvent(squad.template.swapSound, squad.HeroAgent);
        SquadSelector.Instance.SelectSquad(null, playSound: false);
    }
}
