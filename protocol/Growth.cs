using Proto;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>What time and deeds bring by themselves. The server keeps count, and the game shows it in between. Times are in ms.</summary>
public static class Growth
{
    /// <summary>How hard heroes' squads strike without any film, per mille.</summary>
    public const int usualAttack = 1000;

    /// <summary>The bread up to which the oven bakes.</summary>
    /// <param name="extra">What a month card adds.</param>
    public static int MostBread(int extra) => ConfigInfo.Of(Setting.MostBread)[0] + extra;

    public static long BakingTime => ConfigInfo.Of(Setting.Baking)[0] * 60_000L;

    /// <summary>Bread that has been baked since the last count. It is there at fixed times.</summary>
    /// <param name="next">When there is more; moves on with what is baked.</param>
    public static long Bake(double bread, int enough, long now, ref long next)
    {
        if (now < next) return 0;
        var times = (now - next) / BakingTime + 1;
        next += times * BakingTime;
        return Math.Max(0, Math.Min(enough - (long)bread, times * ConfigInfo.Of(Setting.Baking)[1]));
    }

    /// <summary>A hero's morale, which comes back with time.</summary>
    /// <param name="before">His morale at another moment.</param>
    public static float Morale(float before, long at, long now) =>
        Math.Clamp(before + ConfigInfo.Of(Setting.MoraleAMinute)[0] * (Math.Max(0, now - at) / 60_000f),
            0, ConfigInfo.Of(Setting.BestMorale)[0]);

    /// <summary>The morale that a battle costs a hero.</summary>
    /// <param name="isLost">Whether nobody is left of his squad.</param>
    public static float MoraleLost(HeroClass job, int deaths, bool isLost, int attacks) =>
        ConfigInfo.Of(Setting.LossOfSoldier)[0] * deaths + (isLost ? ConfigInfo.Of(Setting.LossOfSquad)[0] : 0)
            + ConfigInfo.Of(Setting.CostOfAttack)[Math.Max(0, (int)job - 1)] / 10_000f * attacks;

    /// <summary>The coins that villages have gathered since they were last counted.</summary>
    /// <param name="rate">Coins in one interval.</param>
    /// <param name="collected">When the barns were last emptied.</param>
    /// <param name="longest">Seconds after which they are full.</param>
    public static double Harvest(double rate, long collected, long counted, long now, int longest) =>
        rate * Math.Max(0, Math.Min(now, collected + longest * 1000L) - counted) / 1000.0 / ConfigInfo.Of(Setting.HarvestTime)[0];

    /// <summary>The class that a hero has after a fresh start.</summary>
    public static HeroClass ClassAfter(HeroClass job) => job == HeroClass.PIKEMEN ? HeroClass.ARCHERY : job + 1;

    /// <summary>Whether the player reaches the next level on the trail. He rises by one at a time.</summary>
    public static bool RisesOnTrail(int level, long raiders) =>
        WarTokenInfo.Instance.Find(level + 1) is { } next && raiders > next.NeedExp;
}
