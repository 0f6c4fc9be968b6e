using Proto;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Money = Varnhold.Skerrywar.Protocol.Resource;

namespace Tests.Player;

/// <summary>A game whose server has just sent the player.</summary>
public abstract class PlayerTest : WorldTest
{
    protected const int eira = 1, torvald = 2;

    protected static PlayerData Player => DataManager.Player!;

    protected PlayerTest()
    {
        TablesConfig.LoadAll(Content.Folder);
        UpgradeTables.Prepare();
        scene.Add(new SceneObject("Services")
        {
            new DataManager(), new RewardManager(), new LoadingManager(), new CommandManager(), new SFSManager(),
        });
        DataManager.Instance.ApplyInit(Start());
    }

    protected static Init Start() => new()
    {
        Uid = 77, PlayerName = "Ylva", CurChapterId = 1, BuyStrengthCount = 1, NextRefreshTime = 5,
        ServerTime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(),
        Resources = { new Money { ConfigId = 1, Count = 120 }, new Money { ConfigId = 2, Count = 50 } },
        Hero = { Hero(101, eira, HeroClass.PIKEMEN, level: 1), Hero(102, torvald, HeroClass.INFANTRY, level: 4) },
        Item = { new Item { Uuid = 201, ConfigId = 2, Count = 3 } },
        StoryInfo = { new StoryInfo { StoryId = 1, IsWin = true, Star = { 1, 1, 0 } }, new StoryInfo { StoryId = 2, Star = { 0, 0, 0 } } },
        BattleTokenInfo = new() { Level = 3, Exp = 30, ReceiveId = { 1 } },
    };

    protected static Hero Hero(long uuid, int configId, HeroClass job, int level, float morale = 60) => new()
    {
        Uuid = uuid, ConfigId = configId, StageType = (int)job, StageLevel = level, HpLevel = 1, AttackLevel = 1, Morale = morale,
    };
}
