using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

public sealed partial class PlayerData
{
    /// <summary>The server's day of which the record tells.</summary>
    long day;

    PlayerData(Init message) : base(1, message.Uid, InfoKind.Player)
    {
        playerName = message.PlayerName;
        adverts = new(message.AdvertInfo);
        TakeOver(message);
        SetKillRecords(message.KillRecord);
        currentChapterId = unlockedChapterId;
    }

    /// <summary>Makes the record, and asks the server for what its first message doesn't bring.</summary>
    /// <returns>The record; null, with a line in the log, if the message makes no sense.</returns>
    public static PlayerData? Build(Init? message)
    {
        if (message is { Uid: > 0 })
        {
            var player = new PlayerData(message);
            player.AskForTheRest(showLoading: true);
            AskForGifts(message, showLoading: true);
            return player;
        }
        LoggerHelper.Error("Try Build PlayerData but Proto Data Invalid. "
            + (message is null ? "(nativeConnectorData == null)" : "nativeConnectorData.Uid <= 0"));
        return null;
    }

    /// <summary>
    /// Asks for what the server's first message doesn't bring. If an answer doesn't come, all is asked for again after the next sign-in.
    /// </summary>
    /// <param name="showLoading">Whether the player has to wait for it.</param>
    void AskForTheRest(bool showLoading)
    {
        foreach (var question in (GameCommand[])
            [new StoryInfoCommand { callback = OnStoryInfo }, new TaskInfoCommand { callback = OnTaskInfo }, new GetDrawInfoCommand(),
                new GetAllShopInfoCommand(), new GetAllMailCommand(), new SevenDayInfoCommand()])
        {
            (question.showLoading, question.onFailure) = (showLoading, _ => day = 0);
            question.Send();
        }
    }

    /// <summary>
    /// Lets all be asked for again after the next sign-in. The player may have opened the market's free chests in another game meanwhile.
    /// </summary>
    public void ForgetDay() => day = 0;

    /// <summary>
    /// Takes over what the server sends after a new sign-in, and when a day begins. Listeners are not told of single changes. The player
    /// may be in a battle, so he waits for nothing.
    /// </summary>
    public void Refresh(Init message)
    {
        var before = day;
        playerName = message.PlayerName;
        TakeOver(message);
        adverts.Reset(message.AdvertInfo);
        if (day != before) AskForTheRest(showLoading: false);
        AskForGifts(message, showLoading: false);
    }

    /// <summary>
    /// Asks for what films have brought, in case the game was closed or had lost the server before it came. Gifts other than parcels belong
    /// to the screen from which the film was watched, and so do those that it still waits for: the server tells of each only once.
    /// </summary>
    static void AskForGifts(Init message, bool showLoading)
    {
        foreach (var film in message.AdvertInfo?.Advert ?? [])
            if (AdInfo.Instance.Find(film.Id) is { RewardType: FilmGift.Parcel } && !ADManager.IsOwed((Film)film.Id))
                new GetAdvertPushInfoCommand((Film)film.Id, film.LastLookTime) { isForgotten = true, showLoading = showLoading }.Send();
    }

    void TakeOver(Init message)
    {
        day = ServerClock.DayOf(message.ServerTime);
        (staminaPurchaseCount, nextRefreshTime) = (message.BuyStrengthCount, message.NextRefreshTime);
        unlockedChapterId = Math.Max(1, message.CurChapterId);
        foreach (var resource in message.Resources) SetAttribute((PlayerChangeKind)resource.ConfigId, resource.Count);
        isAttackBoosted = message.Resources.Any(static resource => resource.ConfigId == (int)ResourceId.AdAttack);
        foreach (var used in items.Keys.Except(message.Item.Select(static item => item.Uuid)).ToList()) items.Remove(used);
        UpdateItems(message.Item);
        UpdateHarbingers(message.Hero);
        foreach (var gone in harbingers.Keys.Except(message.Hero.Select(static hero => hero.Uuid)).ToList()) harbingers.Remove(gone);
        foreach (var gone in levels.Keys.Except(message.StoryInfo.Select(static story => story.StoryId)).ToList()) levels.Remove(gone);
        UpdateLevels(message.StoryInfo);
    }

    /// <summary>Makes one record for each chapter. These ask the player's record, so it has to be known first.</summary>
    public void BuildChapters()
    {
        foreach (var row in ChapterInfo.Instance._table) chapters.TryAdd(row.number, new(this, row));
    }

    // Currencies and name

    /// <summary>
    /// Sets a currency's amount, given in any form, or the player's name. A plain number changes the amount without telling anybody.
    /// </summary>
    public void SetAttribute(PlayerChangeKind kind, object? value)
    {
        if (kind == PlayerChangeKind.Name && value is null or string) SetName((string?)value ?? "");
        if (!IsResource(kind)) return;
        switch (value)
        {
            case ResourceData resource: SetResource(kind, resource.count); break;
            case Protocol.Resource message when kind is PlayerChangeKind.Diamond or PlayerChangeKind.Physical:
                SetResource(kind, message.Count); break;
            case Protocol.Resource message: Resource(kind).count = message.Count; break;
            case int or long or float: Resource(kind).count = Convert.ToDouble(value); break;
        }
    }

    void SetResource(PlayerChangeKind kind, double amount)
    {
        var resource = Resource(kind);
        resource.count = Math.Truncate(amount);
        NotifyChanged(kind, resource.count, 0);
    }

    public void SetName(string name)
    {
        var old = playerName;
        playerName = name;
        NotifyChanged(PlayerChangeKind.Name, name, old);
    }

    /// <summary>Takes over that the server has taken something as a price.</summary>
    /// <param name="remaining">How much of it the player has left.</param>
    public void ApplyCost(PlayerChangeKind kind, int configId, long spent, long remaining)
    {
        if (IsResource(kind))
        {
            SetResource(kind, remaining);
            if (spent > 0) AddTaskProgress(TaskType.ResourceUse, (int)spent, (int)ERewardType.ResourceType, (int)kind);
        }
        else if (kind == PlayerChangeKind.Item) ApplyItemCost(configId, spent, remaining);
    }

    void ApplyItemCost(int configId, long spent, long remaining)
    {
        if (FindItem(configId) is not { count: > 0 } item)
        {
            LoggerHelper.Error($"don't has this item, this item configId ={configId}");
            return;
        }
        item.count = remaining;
        if (remaining <= 0) items.Remove(item.Uuid);
        NotifyChanged(PlayerChangeKind.Item, item, 0);
        if (spent > 0) AddTaskProgress(TaskType.ResourceUse, (int)spent, (int)ERewardType.ItemType, configId);
    }

    // Things

    public void UpdateItem(Item message)
    {
        if (!items.TryGetValue(message.Uuid, out var item))
        {
            if (ItemData.Build(message) is { } built) items[message.Uuid] = built;
        }
        else if (message.Count <= 0) items.Remove(message.Uuid);
        else item.UpdateFrom(message);
        NotifyChanged(PlayerChangeKind.Item, message is { Uuid: > 0, ConfigId: > 0 } ? new ItemData(message) : null, 0);
    }

    public void UpdateItems(IEnumerable<Item>? messages)
    {
        foreach (var message in messages ?? [])
            if (items.TryGetValue(message.Uuid, out var item)) item.UpdateFrom(message);
            else if (ItemData.Build(message) is { } built) items[message.Uuid] = built;
    }

    // Heroes

    public void AddHarbinger(Hero message)
    {
        if (harbingers.ContainsKey(message.Uuid))
            LoggerHelper.Error($"(Harbinger)Already owned a same Uuid Harbinger,Uuid:{message.Uuid},"
                + "if want update Harbinger,use updateAPI");
        else PutHarbinger(message);
    }

    public void UpdateHarbinger(Hero message)
    {
        if (!PutHarbinger(message)) LoggerHelper.Error($"(Harbinger)Can not find Harbinger to update,Uuid:{message.Uuid}");
    }

    public void UpdateHarbingers(IEnumerable<Hero>? messages)
    {
        foreach (var message in messages ?? []) PutHarbinger(message);
    }

    /// <returns>Whether the player had the hero before.</returns>
    bool PutHarbinger(Hero message)
    {
        if (harbingers.TryGetValue(message.Uuid, out var hero))
        {
            hero.UpdateFrom(message);
            return true;
        }
        if (HarbingerData.Build(message) is { } built) harbingers[message.Uuid] = built;
        return false;
    }

    public void UpdateHarbingerEquip(long heroUuid, Equip message) => Known(heroUuid)?.UpdateEquip(message);

    public void UpdateHarbingerSkill(long heroUuid, Skill message) => Known(heroUuid)?.UpdateSkill(message);

    HarbingerData? Known(long heroUuid)
    {
        var hero = FindHarbinger(heroUuid);
        if (hero is null) LoggerHelper.Error($"(Harbinger)Can not find Harbinger to update,Uuid:{heroUuid}");
        return hero;
    }

    public void SetKillRecords(IEnumerable<HeroKillMonsterRecord>? messages)
    {
        foreach (var record in messages ?? []) killRecords[record.HeroUuid] = [.. record.HeroKillMonsterInfo];
    }

    public void AddKills(long heroUuid, int enemyId, int count)
    {
        if (!killRecords.TryGetValue(heroUuid, out var kills)) killRecords[heroUuid] = kills = [];
        if (kills.Find(entry => entry.EnemyId == enemyId) is { } known) known.Count += count;
        else kills.Add(new() { EnemyId = enemyId, Count = count });
    }

    // Islands and villages

    public void UpdateLevels(IEnumerable<StoryInfo>? messages)
    {
        if (messages is null) return;
        foreach (var message in messages)
            if (levels.TryGetValue(message.StoryId, out var level)) level.UpdateFrom(message);
            else if (StoryLevelRecord.FromStoryInfo(message) is { } built) levels[built.Id] = built;
        NotifyChanged(PlayerChangeKind.Level, 0, 0);
    }

    public void RequestStoryInfo() => new StoryInfoCommand { callback = OnStoryInfo }.Send();

    public void OnStoryInfo(GetStoryInfoResponse reply)
    {
        storyData = new(reply);
        SetSkipBattleUsed(reply.SkipBattleCount);
    }

    public void SetSkipBattleUsed(int count) => skipBattleRemaining = ConfigInfo.Of(Setting.SkippedBattles)[0] - count;

    public void SetUnlockedChapterId(int chapterId) => unlockedChapterId = chapterId;

    public void CountStaminaPurchase() => staminaPurchaseCount++;

    // Tasks

    /// <param name="showLoading">Whether the player has to wait for them.</param>
    public void RequestTasks(bool showLoading = true) =>
        new TaskInfoCommand { callback = OnTaskInfo, showLoading = showLoading }.Send();

    public void OnTaskInfo(GetTaskInfoResponse reply) => UpdateTasks(reply.TaskInfo);

    public void UpdateTasks(IEnumerable<Protocol.TaskInfo>? messages)
    {
        foreach (var message in messages ?? []) PutTask(message);
    }

    public void UpdateTask(Protocol.TaskInfo message)
    {
        PutTask(message);
        NotifyChanged(PlayerChangeKind.Task, 0, 0);
    }

    void PutTask(Protocol.TaskInfo message)
    {
        if (tasks.TryGetValue(message.TaskIndex, out var task)) task.Refill(message);
        else if (TaskRecord.FromTaskInfo(message) is { } built) tasks[message.TaskIndex] = built;
    }

    /// <summary>Counts something that has happened for the tasks that are about it. -1 stands for any.</summary>
    public void AddTaskProgress(TaskType type, int amount, int first = -1, int second = -1)
    {
        foreach (var task in tasks.Values)
            if (task.Type == type && (first == -1 || task.Param1 == first && (second == -1 || task.Param2 == second)))
                task.AddProgress(amount);
        NotifyChanged(PlayerChangeKind.Task, 0, 0);
    }

    // The season's pass

    public void UpdateWarToken(BattleTokenInfo? message)
    {
        if (message is null) return;
        (warTokenEndTime, warTokenLevel, warTokenExp) = (message.EndTime, message.Level, message.Exp);
        claimedWarTokenRewards = [.. message.ReceiveId];
        claimedSeniorWarTokenRewards = [.. message.ReceiveSeniorId];
        foreach (var row in WarTokenInfo.Instance._table) warTokenLevels.TryAdd(row.number, new(this, row));
    }

    /// <summary>Adds to the progress in the season's pass. It rises by one level at most.</summary>
    public void AddWarTokenExp(int amount)
    {
        warTokenExp += amount;
        if (Growth.RisesOnTrail(warTokenLevel, warTokenExp)) warTokenLevel++;
    }

    public void ClaimWarTokenLevel(int level)
    {
        if (HasSeniorPass && !claimedSeniorWarTokenRewards.Contains(level)) claimedSeniorWarTokenRewards.Add(level);
        if (!claimedWarTokenRewards.Contains(level)) claimedWarTokenRewards.Add(level);
    }
}
