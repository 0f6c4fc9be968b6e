using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.Server;

/// <summary>All that a player is and has, as it is stored. Times are milliseconds since 1970, and a day begins at midnight UTC.</summary>
sealed class Player : Kept
{
    [JsonIgnore] public long uid;
    [JsonIgnore] public long aid;

    public string name = "";
    public long lastUuid;       // the number that the last hero, item or letter got
    public int daysPlayed;

    public long[] resources = new long[6];     // by ResourceId
    public long nextBread;
    public List<OwnedItem> items = [];
    public List<OwnedHero> heroes = [];

    public SortedDictionary<int, IslandRecord> islands = [];
    public int chapter = 1;
    public Villages villages = new();
    public OpenBattle? battle;
    public Spoils? spoils;

    public SortedDictionary<int, Chest> chests = [];
    public SortedDictionary<int, TaskPlace> tasks = [];
    public SortedDictionary<int, Purchase> purchases = [];
    public int refunds;         // how often he got his money back
    public Pass pass = new();
    public List<Letter> letters = [];
    public List<int> signInDaysTaken = [];
    public HashSet<string> giftWords = [];
    public bool hasRated;

    public SortedDictionary<int, WatchedFilm> films = [];
    public int filmPoints;      // films that still count towards a gift
    public int attackBonus;     // per mille, for the next battle

    public Today today = new();

    public long NewUuid() => ++lastUuid;

    public bool HasWon(int island) => islands.TryGetValue(island, out var record) && record.isWon;

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, PlayerJson.Default.Player);

    /// <exception cref="JsonException">It is no player.</exception>
    public static Player Read(byte[] state, long uid, long aid)
    {
        var player = JsonSerializer.Deserialize(state, PlayerJson.Default.Player) ?? throw new JsonException("The player is null.");
        (player.uid, player.aid) = (uid, aid);
        return player;
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(Player))]
sealed partial class PlayerJson : JsonSerializerContext;
