using System.Numerics;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>Lets squads do what they have learnt, or what their heroes carry, as soon as it is worth while.</summary>
static class Feats
{
    /// <summary>What the raiders around a place have to cost together, for a squad to do something special there.</summary>
    const int worthWhile = 4;

    /// <summary>How far from the place of their effect skills still reach somebody, and how near raiders are who fight a squad.</summary>
    const float reach = 0.7f, handToHand = 1;

    /// <summary>Seconds that it takes until something thrown comes down, or somebody who leaps.</summary>
    const float flight = 0.8f;

    /// <summary>How far away raiders are when a pot is buried on their way, and how far a charge through them may lead.</summary>
    const float farthestMine = 4, longestCharge = 3;

    /// <returns>Whether the squad is busy now.</returns>
    public static bool Try(EnglishSquad squad, List<Agent> raiders)
    {
        if (!squad.upgradeManager.IsFreeForAbility || squad.HeroAgent is not { } hero) return false;
        foreach (var ability in squad.upgradeManager.OfType<ActiveAbility>())
        {
            if (ability.abilityFrom is not (AbilitySource.SKILL or AbilitySource.ITEM)) continue;
            ability.UpdateWhileShown();
            if (!ability.IsUnavailable && Try(ability, hero, raiders)) return ability.BlocksMove;
        }
        return false;
    }

    static bool Try(ActiveAbility ability, Agent hero, List<Agent> raiders)
    {
        switch (ability)
        {
            case CallTroopsAbility horn:
                return horn.CanActivate && horn.squad.agents.Count <= horn.squad.SquadSize / 2 && BlowHorn(horn, hero);
            case InvulnerableAbility door:
                if (WorthAt(hero.worldPosition, raiders, handToHand) < worthWhile) return false;
                door.Activate();
                return true;
            case NavSpotTargetableAbility aimed when Target(aimed, hero, raiders) is { } target:
                aimed.Fire(target);
                return true;
            default:
                return false;
        }
    }

    static bool BlowHorn(CallTroopsAbility horn, Agent hero)
    {
        var house = horn.island.village.houses.Select(static house => house.Get<SquadReplenishLocation>()!)
            .Where(static house => house.IsAvailable).MinBy(house => house.GetDistanceFrom(hero.navPos));
        if (house is null) return false;
        horn.UseOnHouse(house);
        return true;
    }

    static int WorthAt(Vector3 place, List<Agent> raiders, float radius, float ahead = 0) =>
        raiders.Where(raider => Vector3.Distance(raider.worldPosition + raider.body.velocity * ahead, place) < radius)
            .Sum(static raider => raider.Get<VikingAgent>()!.raidCost);

    /// <summary>The spot where the ability meets most raiders, if there are enough of them.</summary>
    static NavSpot? Target(NavSpotTargetableAbility ability, Agent hero, List<Agent> raiders)
    {
        var from = ability.squad.HeroNavSpot!;
        if (ability is MineAbility)
        {
            var first = raiders.MinBy(raider => Vector3.Distance(raider.worldPosition, hero.worldPosition));
            if (first is null || Vector3.Distance(first.worldPosition, hero.worldPosition) is < handToHand or > farthestMine) return null;
            return from.navSpotter.spots.Where(spot => spot.IsBeside(from))
                .MinBy(spot => Vector3.Distance(spot.Transform.Position, first.worldPosition));
        }
        var ahead = ability is PikeChargeAbility or ArcheryFocusAbility ? 0 : flight;
        var spots = from.navSpotter.spots.Where(spot => spot != from
                && (ability is not PikeChargeAbility || Vector3.Distance(spot.Transform.Position, hero.worldPosition) < longestCharge))
            .Select(spot => (spot, worth: WorthAt(spot.Transform.Position, raiders, reach, ahead)))
            .Where(static place => place.worth >= worthWhile).OrderByDescending(static place => place.worth);
        foreach (var (spot, _) in spots)
        {
            var reason = ITargeter.noReason;
            if (ability.targeter.IsTargetable(from, spot, ref reason)) return spot;
        }
        return null;
    }
}
