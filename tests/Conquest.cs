using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests;

/// <summary>Lets the player win islands at the server without a fight, so that later ones are open to him.</summary>
static class Conquest
{
    /// <param name="waitFor">Lets the game go on until something is true.</param>
    public static void Win(int islands, Action<Func<bool>> waitFor)
    {
        foreach (var level in FirstChapter.Levels.Take(islands))
        {
            var (player, id) = (DataManager.Player!, level.levelSetting.index);
            if (player.FindLevelProgress(id) is { Won: true }) continue;
            var hero = player.GetHarbingersSorted()[0].Uuid;
            var ended = false;
            new BattleStartCommand(id, [hero])
            {
                callback = battle => new BattleEndCommand(new()
                {
                    StoryId = id, InstanceId = battle.InstanceId, IsWin = true, Hero = { new BattleUpdate { HeroUuid = hero, Survive = true } },
                }) { callback = _ => ended = true }.Send(),
            }.Send();
            waitFor(() => ended);
        }
    }
}
