using System.Security.Cryptography;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// One command while it is being done for a player: what he pays and gets goes through here, and what the game has to hear about it
/// besides the reply is kept until the command is over.
/// </summary>
sealed class Turn(Player player, long now)
{
    public Player player { get; } = player;

    /// <summary>The present moment, in milliseconds since 1970.</summary>
    public long now { get; } = now;

    /// <summary>Whether the server runs inside the game. The player could cheat only himself there, so his game is believed.</summary>
    public bool isAtHome { get; init; }

    /// <summary>New amounts, told before the reply, so that a screen that the reply redraws shows them.</summary>
    public CostList costs { get; } = new();

    /// <summary>Messages told after the reply: the game has counted on by itself then, and hears the right number last.</summary>
    public List<(string name, IMessage message)> pushes { get; } = [];

    /// <summary>All that the game has to hear of this, in that order.</summary>
    /// <param name="reply">The reply to its command, if it has asked for anything.</param>
    public IEnumerable<(string name, IMessage message)> Words((string name, IMessage message)? reply = null)
    {
        if (costs.Cost.Count > 0) yield return ("push.costList", new PushCostList { CostList = costs });
        if (reply is { } answer) yield return answer;
        foreach (var push in pushes) yield return push;
    }

    /// <summary>What has to be written to the database beside the player himself, in the same transaction.</summary>
    public List<Action<Database>> writes { get; } = [];

    /// <summary>What came and went so far, each thing once. By the ledger anybody can tell later where a gem is from.</summary>
    public List<Thing> moved { get; } = [];

    /// <summary>Notes that the player has more of something, or less. To be called by whoever changes what he has.</summary>
    public void Note(ERewardType kind, int id, long change)
    {
        var place = moved.FindIndex(thing => thing.kind == kind && thing.id == id);
        if (place < 0) moved.Add(new(kind, id, change));
        else moved[place] = moved[place] with { count = moved[place].count + change };
    }

    /// <summary>A number from the table of settings.</summary>
    public static int Setting(Setting row, int place = 0) => ConfigInfo.Of(row)[place];

    /// <summary>Clocks of servers that share their players differ by less.</summary>
    const long farAhead = 3_600_000;

    /// <summary>
    /// The milliseconds that have gone by. A moment that lies far ahead comes from a clock that has been put right since, and is long over.
    /// </summary>
    public long Since(long moment) => moment - now > farAhead ? long.MaxValue : Math.Max(0, now - moment);

    public bool IsOver(long since, long milliseconds) => Since(since) >= milliseconds;

    public long Amount(ResourceId id)
    {
        if (id == ResourceId.Physical) Oven.Bake(this);
        return player.resources[(int)id];
    }

    public long Amount(int item) => player.items.Find(owned => owned.id == item)?.count ?? 0;

    /// <summary>How much the player has of any kind of thing.</summary>
    public long Total(ERewardType kind, int id) => kind switch
    {
        ERewardType.ResourceType => player.resources[id],
        ERewardType.ItemType => Amount(id),
        _ => player.heroes.Exists(hero => hero.id == id) ? 1 : 0,
    };

    /// <summary>Takes all of a price, or refuses.</summary>
    public void Pay(IEnumerable<Thing> price, Reason otherwise = Reason.TooLittle)
    {
        foreach (var (kind, id, count) in price)
        {
            if (count <= 0) continue;
            var left = kind switch
            {
                ERewardType.ResourceType => Amount((ResourceId)id) - count,
                ERewardType.ItemType => Amount(id) - count,
                _ => -1,
            };
            if (left < 0) throw new Refusal(otherwise);
            if (kind == ERewardType.ResourceType)
            {
                player.resources[id] = left;
                Tasks.Advance(this, TaskType.ResourceUse, count, (int)kind, id);
            }
            else if (left > 0) player.items.Find(owned => owned.id == id)!.count = left;
            else player.items.RemoveAll(owned => owned.id == id);
            costs.Cost.Add(new Cost { Type = kind, Id = id, CostCount = count, Count = left });
            Note(kind, id, -count);
        }
    }

    /// <summary>Opens parcels and gives what is in them.</summary>
    public RewardList Give(IEnumerable<int> parcels) => Give(parcels.SelectMany(Open).ToList());

    public RewardList Give(IEnumerable<Thing> things) => new() { Reward = { things.Select(Give).OfType<Reward>() } };

    public Reward? Give(Thing thing)
    {
        switch (thing.kind)
        {
            case ERewardType.ResourceType:
                Oven.Bake(this);
                player.resources[thing.id] += thing.count;
                Note(thing.kind, thing.id, thing.count);
                Tasks.Advance(this, TaskType.ResourceGet, thing.count, (int)thing.kind, thing.id);
                return Describe(thing);
            case ERewardType.ItemType:
                if (player.items.Find(owned => owned.id == thing.id) is not { } item)
                    player.items.Add(item = new OwnedItem { uuid = player.NewUuid(), id = thing.id });
                item.count += thing.count;
                Note(thing.kind, thing.id, thing.count);
                return Describe(thing);
            case ERewardType.HeroType:
                if (player.heroes.Exists(hero => hero.id == thing.id)) return Give(Prices.OfHero(thing.id));
                Heroes.Join(this, thing.id);
                return Describe(thing);
            default:
                return null;
        }
    }

    /// <summary>A gift in the words of the game, with what the player has of it now.</summary>
    public Reward? Describe(Thing thing)
    {
        var reward = new Reward { Type = thing.kind, Id = thing.id, RewardCount = thing.count };
        switch (thing.kind)
        {
            case ERewardType.ResourceType:
                reward.TotalCount = player.resources[thing.id];
                reward.Resource = new Resource { ConfigId = thing.id, Count = reward.TotalCount };
                return reward;
            case ERewardType.ItemType:
                reward.Item = player.items.Find(owned => owned.id == thing.id)?.ToMessage() ?? new Item { ConfigId = thing.id };
                reward.TotalCount = reward.Item.Count;
                return reward;
            case ERewardType.HeroType:
                reward.Hero = player.heroes.Find(owned => owned.id == thing.id) is { } hero ? Heroes.ToMessage(this, hero)
                    : new Hero { ConfigId = thing.id };
                reward.TotalCount = 1;
                return reward;
            default:
                return null;
        }
    }

    public RewardList Describe(IEnumerable<Thing> things) => new() { Reward = { things.Select(Describe).OfType<Reward>() } };

    /// <summary>What is in a parcel. If its entries are not all certain, one of them is drawn.</summary>
    /// <param name="isLucky">Leaves out the commonest entry.</param>
    public IEnumerable<Thing> Open(int parcel, bool isLucky)
    {
        const int certain = 10_000;
        var row = ProduceInfo.Instance.Find(parcel)!;
        var entries = row.Product.OfType<IntegerList>().Select(static entry => entry.list).ToList();
        if (entries.Exists(static entry => entry[3] != certain))
        {
            if (isLucky) entries.Remove(entries.MaxBy(static entry => entry[3])!);
            var drawn = RandomNumberGenerator.GetInt32(entries.Sum(static entry => entry[3]));
            entries = [entries.First(entry => (drawn -= entry[3]) < 0)];
        }
        return entries.ConvertAll(entry => (ERewardType)entry[0] != ERewardType.TimeGold ? Thing.Read(entry)
            : Thing.Resource(ResourceId.Gold, Math.Max(row.leastCoins, Islands.CoinsOfVillages(this, seconds: entry[1]))));
    }

    public IEnumerable<Thing> Open(int parcel) => Open(parcel, isLucky: false);

    /// <summary>All privileges come with the month card.</summary>
    public bool Has(PrivilegeKind privilege) => Row(privilege) is not null;

    /// <summary>How much of something a privilege allows, or null if the player doesn't have it.</summary>
    public int? Number(PrivilegeKind privilege) => Row(privilege)?.Params[0];

    PrivilegeInfoItem? Row(PrivilegeKind privilege) =>
        player.purchases.TryGetValue(Recharges.monthCard, out var card) && card.expires > now
            ? PrivilegeInfo.Instance._table.Find(row => row.Type == (int)privilege) : null;
}
