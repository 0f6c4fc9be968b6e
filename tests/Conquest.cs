using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests;

/// <summary>Lets the player win islands at the server without a fight, so that later ones are open to him.</summary>
static class Conquest
{
    /// <summary>Gives all heroes classes, skills and gear, of which the server knows nothing.</summary>
    public static void Train()
    {
        (HeroClass job, int gear)[] suiting =
            [(HeroClass.PIKEMEN, 2), (HeroClass.INFANTRY, 4), (HeroClass.ARCHERY, 3), (HeroClass.ARCHERY, 1)];
        foreach (var hero in DataManager.Player!.GetHarbingersSorted())
        {
            var (job, gear) = suiting[(hero.Id - 1) % suiting.Length];
            DataManager.Player.UpdateHarbinger(new()
            {
                Uuid = hero.Uuid, ConfigId = hero.Id, StageType = (int)job, StageLevel = 1,
                HpLevel = hero.hpLevel, AttackLevel = hero.attackLevel,
                Morale = hero.GetVitality(), Skill = new() { ConfigId = (int)job, Level = 1 }, Equip = new() { ConfigId = gear, Level = 1 },
            });
        }
    }

    /// <param name="waitFor">Lets the game go on until something is true.</param>
    public static void Win(int islands, Action<Func<bool>> waitFor)
    {
        waitFor(static () => DataManager.Player is not null);
        foreach (var level in Chapters.LevelsOf(1).Take(islands)) Win(level.levelSetting, waitFor);
        if (CampaignManager.HasInstance) CampaignManager.Instance.GetCampaign()?.FollowPlayer();
    }

    /// <summary>With all that it brings.</summary>
    public static void Win(LevelSetting level, Action<Func<bool>> waitFor)
    {
        if (DataManager.Player!.FindLevelProgress(level.index) is { Won: true }) return;
        var hero = DataManager.Player.GetHarbingersSorted()[0].Uuid;
        var ended = false;
        var reward = new BattleAcceptRewardCommand { callback = _ => ended = true };
        new BattleStartCommand(level.index, [hero]) { callback = Win }.Send();
        waitFor(() => ended);

        void Win(BattleStartResponse battle) => new BattleEndCommand(new()
        {
            StoryId = level.index, InstanceId = battle.InstanceId, IsWin = true,
            Hero = { new BattleUpdate { HeroUuid = hero, Survive = true } },
            MoneyReward = battle.MoneyRewardMaxValue + level.coinTarget,
        })
        { callback = Take }.Send();

        void Take(BattleEndResponse end)
        {
            RewardManager.Instance.ApplyRewards(end.ExtraReward, showMenu: false);
            reward.Send();
        }
    }
}
