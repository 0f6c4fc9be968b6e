namespace Varnhold.Skerrywar.Server;

/// <summary>Bread, which battles take, is baked at fixed times until there is enough of it.</summary>
static class Oven
{
    public static void Bake(Turn turn)
    {
        var player = turn.player;
        player.nextBread = Math.Min(player.nextBread, turn.now + Growth.BakingTime);     // the clock may have been put right
        ref var bread = ref player.resources[(int)ResourceId.Physical];
        var baked = Growth.Bake(bread, Growth.MostBread(turn.Number(PrivilegeKind.MorePhysicalPowerLimit) ?? 0), turn.now,
            ref player.nextBread);
        bread += baked;
        if (baked > 0) turn.Note(ERewardType.ResourceType, (int)ResourceId.Physical, baked);
    }

    public static BuyStrengthResponse Buy(Turn turn)
    {
        var (bread, price) = Prices.OfBread(turn.player.today.breadBought) ?? throw new Refusal(Reason.NothingToTake);
        turn.Pay([price]);
        turn.player.today.breadBought++;
        return new BuyStrengthResponse { RewardList = turn.Give([bread]) };
    }
}
