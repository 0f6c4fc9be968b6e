using Engine;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// Sails voyages by the rules of their turns alone, without a battle: how long the raiders' sea leaves to players of different kinds.
/// </summary>
static class VoyageSailors
{
    static readonly (string name, LevelResult result, Func<Campaign, LevelNode?> choose)[] kinds =
    [
        ("wins, and sails on", LevelResult.Won, static campaign => campaign.Next),
        ("wins everything first", LevelResult.Won, static campaign =>
            campaign.levels.Where(static level => level is { isPlayable: true, isWon: false })
                .MinBy(static level => level.levelState.stepsFromStart)),
        ("flees, and sails on", LevelResult.Fled, static campaign => campaign.Next),
        ("flees, and stays", LevelResult.Fled, static campaign => campaign.levels.Find(static level => level.isPlayable)),
    ];

    /// <param name="create">Makes the map with a seed in a campaign without levels.</param>
    public static void Write(int maps, Func<int, Campaign> create)
    {
        foreach (var (name, result, choose) in kinds)
        {
            var ends = Enumerable.Range(0, maps).Select(seed => Sail(create(seed), result, choose)).ToList();
            Console.WriteLine($"  who {name,-24}{string.Join(", ", ends.GroupBy(static save => save.gameOverReason)
                .Select(static end => $"{end.Key} {end.Count()}"))}, after {ends.Average(static save => save.turnCount):0} nights");
        }
    }

    static CampaignSave Sail(Campaign campaign, LevelResult result, Func<Campaign, LevelNode?> choose)
    {
        var save = campaign.save;
        save.crew = CrewMember.Muster();
        foreach (var state in save.levelStates)
        {
            var level = new LevelNode { levelState = state };
            campaign.levels.Add(level);
            campaign.Object.Add(new SceneObject("Level") { level });
        }
        foreach (var level in campaign.levels)
            for (var steps = level.Setup(); steps.MoveNext();) { }
        while (!save.gameOver && choose(campaign) is { } level)
        {
            var heroes = VoyageTurns.Landing(level);
            level.levelState.isWon |= result == LevelResult.Won;
            VoyageTurns.OpenWays(level, result);
            if (level == campaign.levels[^1] && result == LevelResult.Won) save.gameOverReason = GameOverReason.Won;
            VoyageTurns.EndBattle(level, heroes, result);
        }
        campaign.Object.Destroy();
        return save;
    }
}
