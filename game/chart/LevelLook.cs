namespace Varnhold.Skerrywar.UI;

/// <summary>What has become of an island.</summary>
public enum IslandFate
{
    /// <summary>Nobody can sail there yet.</summary>
    Locked,

    /// <summary>The player may sail there.</summary>
    Open,

    /// <summary>The player may sail there, and it leads on.</summary>
    Next,

    Won,

    /// <summary>The raiders have burnt it.</summary>
    Lost,
}

/// <summary>What the chart tells of a level.</summary>
/// <param name="stars">Which stars were won there: a bit for each.</param>
/// <param name="ruins">Which houses have burnt there, as <see cref="Ruins"/> writes them down.</param>
public readonly record struct LevelLook(IslandFate fate, int stars, string ruins);
