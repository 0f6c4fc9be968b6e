namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Finds out how hard the levels of a generated campaign are and when the raiders take them, and writes down what will be saved of them.
/// </summary>
/// <param name="itemPool">The things that can be found.</param>
sealed class LevelRecords(CampaignGraph graph, CampaignDifficultySettings settings, int eldoradoCount, List<HeroUpgradeDefinition> itemPool)
{
    /// <summary>Coins that a rich level has on top of its share.</summary>
    const int eldoradoCoins = 7;

    /// <summary>Fewest coins of a level from which others can be taken away.</summary>
    const int spareCoins = 3;

    /// <summary>The number of the first hero who can be won.</summary>
    const int firstHero = 2;

    readonly List<GraphNode> nodes = graph.nodes;
    readonly int shortest = graph.nodes[0].stepsFromEnd;

    public IEnumerable<object?> Run(CampaignSave save)
    {
        RateDifficulty();
        yield return null;
        NumberDepths();
        yield return null;
        save.levelStates = [];
        var metaItem = TakeMetaItem(Profile.user.inventory.startingItems);
        var items = new FairBag<HeroUpgradeDefinition>(itemPool);
        var offshoot = nodes.FindIndex(static node => node.role == NodeRole.Offshoot);
        var metaItemLevel = offshoot >= 0 ? offshoot : FindNearestContent(nodes.Count / 2, LevelContent.Item);
        var metaHeroes = (FindNearestContent(nodes.Count / 6, LevelContent.Hero),
            FindNearestContent(nodes.Count * 3 / 4, LevelContent.Hero));
        for (var (i, hero) = (0, firstHero); i < nodes.Count; i++)
        {
            var level = nodes[i].ToLevelState();
            (level.index, level.unlocked) = (i, i == 0);
            level.connections.AddRange(graph.Neighbours(nodes[i]));
            save.levelStates.Add(level);
            switch (nodes[i].content)
            {
                case LevelContent.Checkpoint:
                    level.checkpointState = CheckpointState.Available;
                    save.hasAnyCheckpoints = true;
                    break;
                case LevelContent.Hero:
                    level.heroId = hero++;
                    level.metaReward = i == metaHeroes.Item1 || i == metaHeroes.Item2;
                    break;
                case LevelContent.Item:
                    level.metaReward = i == metaItemLevel && metaItem is not null;
                    if (level.metaReward) level.item = new(metaItem!);
                    else if (items.Count > 0) level.item = new(items.Draw());
                    break;
            }
            yield return null;
        }
        ShareCoins(save.levelStates);
    }

    void RateDifficulty()
    {
        foreach (var node in nodes)
            node.difficulty = 0.2f * node.width + 0.01f * Chance.Main.Float() + 0.2f * node.chokepointness * node.chokepointness
                - 0.1f * (node.totalSteps - shortest) + (node.role == NodeRole.Offshoot ? settings.offshootDifficultyModifier : 0)
                + node.content switch
                {
                    LevelContent.Item => settings.itemDifficultyModifier,
                    LevelContent.Hero => settings.heroDifficultyModifier,
                    LevelContent.Eldorado => settings.eldoradoDifficultyModifier,
                    LevelContent.Checkpoint => settings.checkpointDifficultyModifier,
                    _ => 0,
                };
        for (var i = 0; i < nodes.Count; i++)
        {
            var (node, from) = (nodes[i], Math.Max(0, i - 2));
            List<int> others = [.. graph.Neighbours(node), .. Enumerable.Range(from, Math.Min(i + 3, nodes.Count) - from)];
            others.Remove(i);
            node.relativeDifficulty = others.Count == 0 ? 0
                : others.Count(other => nodes[other].difficulty < node.difficulty) / (float)others.Count;
        }
    }

    /// <summary>Counts the raiders' advances up to each level: one for each step of the shortest way, more where they are few.</summary>
    void NumberDepths()
    {
        var (depth, layer, target) = (0, 0, settings.frontierTarget);
        for (var i = 0; i < nodes.Count; i++)
        {
            var node = nodes[i];
            if ((node.stepsFromStart != layer && node.totalSteps == shortest) || depth < (target - 3) * i / nodes.Count)
            {
                depth++;
                layer = node.stepsFromStart;
            }
            node.frontierDepth = (byte)depth;
        }
        // Long runs of levels with the same number are cut in two, the longest first
        for (var run = 4; run >= 2 && depth < target; run--)
            for (var (i, start, at) = (0, 0, 0); i < nodes.Count * 3 / 4 && depth < target; i++)
            {
                if (nodes[i].frontierDepth == at) continue;
                if (i - start >= run)
                {
                    foreach (var node in nodes.Skip((i + start) / 2)) node.frontierDepth++;
                    depth++;
                }
                (start, at) = (i, nodes[i].frontierDepth);
            }
        if (nodes.Find(static node => node.role == NodeRole.Offshoot) is { } offshoot)
            offshoot.frontierDepth = nodes[graph.Neighbours(offshoot).First()].frontierDepth;
    }

    /// <summary>Takes a thing out of the pool with which new heroes may begin once it was found.</summary>
    /// <remarks>Things that are known already take part in the draw, and lose it: a seed makes the same islands for everybody.</remarks>
    HeroUpgradeDefinition? TakeMetaItem(IReadOnlyList<HeroUpgradeDefinition> known)
    {
        var rareWeight = known.Count >= 2 ? 0.5f : 0;
        var item = itemPool.MaxBy(item => Chance.Main.Float() * (known.Contains(item) ? -1
            : item.unlockValue == HeroUpgradeDefinition.UnlockValue.Normal ? 1 : rareWeight));
        if (item is not null) itemPool.Remove(item);
        return item;
    }

    /// <summary>The level with some content that is nearest in the order of levels; -1 if there is none.</summary>
    int FindNearestContent(int start, LevelContent kind) => Enumerable.Range(0, nodes.Count).Where(i => nodes[i].content == kind)
        .OrderBy(i => Math.Abs(i - start)).ThenByDescending(static i => i).FirstOrDefault(-1);

    /// <summary>Shares the campaign's coins out over its levels.</summary>
    void ShareCoins(List<LevelState> levels)
    {
        var share = settings.totalGold / (float)(settings.levelCount - eldoradoCoins * eldoradoCount);
        var left = settings.totalGold;
        for (var i = 0; i < nodes.Count; i++)
        {
            var coins = nodes[i].relativeDifficulty + share + 0.3f * nodes[i].width - 0.2f * nodes[i].height
                + (nodes[i].content == LevelContent.Eldorado ? eldoradoCoins : 0);
            levels[i].coinTarget = (byte)Math.Clamp(coins, 0, byte.MaxValue);
            left -= levels[i].coinTarget;
        }
        for (var i = 0; left > 0 && levels.Exists(static level => level.coinTarget < byte.MaxValue); i = (i + 1) % levels.Count)
            if (levels[i].coinTarget < byte.MaxValue)
            {
                levels[i].coinTarget++;
                left--;
            }
        for (var i = 0; left < 0 && levels.Exists(static level => level.coinTarget >= spareCoins); i = (i + 1) % levels.Count)
            if (levels[i].coinTarget >= spareCoins)
            {
                levels[i].coinTarget--;
                left++;
            }
    }
}
