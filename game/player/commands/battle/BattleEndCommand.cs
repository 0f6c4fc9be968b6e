using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Reports how a battle has ended. The server decides what the player gains by it.</summary>
public sealed class BattleEndCommand(BattleEndRequest report) : ReplyCommand<BattleEndResponse>("battle.end", report)
{
    protected override void Apply(BattleEndResponse reply)
    {
        if (DataManager.Player is not { } player) return;
        var kills = 0;
        foreach (var hero in report.Hero)
            foreach (var raiders in hero.Monster)
            {
                player.AddKills(hero.HeroUuid, raiders.Type, raiders.KillCount);
                kills += CountForTasks(player, raiders);
            }
        player.AddWarTokenExp(kills);

        foreach (var hero in reply.Hero)
        {
            if (player.FindHarbinger(hero.HeroUuid) is { } known) known.SetVitality(hero.Morale);
            else LoggerHelper.Error($"Found No Hero Uuid = {hero.HeroUuid} When Battle End Update Vitality.", isShowStack: false);
        }

        var newStars = reply.StoryInfo.Sum(story => NewStars(player, story));
        player.UpdateLevels(reply.StoryInfo);
        player.AddTaskProgress(TaskType.GetStar, newStars);
        player.RequestStoryInfo();
        foreach (var chapter in player.GetChapters()) chapter.Refresh();
    }

    internal static int CountForTasks(PlayerData player, MonsterInfo raiders)
    {
        player.AddTaskProgress(TaskType.KillEnemy, raiders.KillCount, raiders.Type);
        return raiders.KillCount;
    }

    /// <summary>Number of stars that an island did not have before. On a new island none count.</summary>
    static int NewStars(PlayerData player, StoryInfo story) =>
        player.FindLevelProgress(story.StoryId)?.Stars.Zip(story.Star)
            .Count(static star => star.First != star.Second && star.Second == 1) ?? 0;
}
