namespace Varnhold.Skerrywar;

/// <summary>Blows a horn that calls people out of a house, who join the squad at once.</summary>
public sealed class CallTroopsAbility : HouseTargetableAbility
{
    static readonly AudioEventReference hornSound = "Sfx/Ability/Warhorn/Toot";

    public int[] agentsAtUpgradeLevel = [2, 3, 3], chargesAtUpgradeLevel = [2, 2, 3];

    int troopsToCall;

    protected override void Initialise()
    {
        base.Initialise();
        SetCharges(chargesAtUpgradeLevel[level]);
        troopsToCall = agentsAtUpgradeLevel[level];
    }

    protected internal override void UseOnHouse(SquadReplenishLocation location)
    {
        targetLocation = location;
        AudioEventWrapper.PostEvent(hornSound, squad.HeroAgent!);
        location.FillInstantly(squad, Math.Min(squad.SquadSize - squad.agents.Count, troopsToCall));
        Use();
        targetLocation = null;
        Finish();
    }
}
