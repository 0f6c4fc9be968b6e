namespace Varnhold.Skerrywar.Server;

/// <summary>Bread, which battles take, is baked at fixed times until there is enough of it.</summary>
static class Oven
{
    public static void Bake(Turn turn)
    {
        var player = turn.player;
        long between = Turn.Setting(2) * 60_000L, enough = Turn.Setting(1) + (turn.Number(PrivilegeKind.MorePhysicalPowerLimit) ?? 0);
        player.nextBread = Math.Min(player.nextBread, turn.now + between);     // the clock may have been put right
        if (turn.now < player.nextBread) return;

        var times = (turn.now - player.nextBread) / between + 1;
        player.nextBread += times * between;
        ref var bread = ref player.resources[(int)ResourceId.Physical];
        var baked = Math.Max(0, Math.Min(enough - bread, times * Turn.Setting(2, 1)));
        bread += baked;
        turn.Note(ERewardType.ResourceType, (int)ResourceId.Physical, baked);
    }

    public static BuyStrengthResponse Buy(Turn turn)
    {
        var (bread, price) = Prices.OfBread(turn.player.today.breadBought) ?? throw new Refusal(Reason.NothingToTake);
        turn.Pay([price]);
        turn.player.today.breadBought++;
        return new BuyStrengthResponse { RewardList = turn.Give([bread]) };
    }
}
