using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.Server;

/// <summary>What a player has done on an island. Having one means that the island can be reached.</summary>
sealed class IslandRecord : Kept
{
    public bool isWon;
    public int[] stars = [];
    public int[] kills = [];        // by kind of raider, in the last won battle
    public int[] houses = [];       // by type, first type first: those that send coins since none was lost

    [JsonIgnore] public bool HasAllStars => isWon && !stars.Contains(0);

    public StoryInfo ToMessage(int island) => new() { StoryId = island, IsWin = isWon, Star = { stars } };
}
