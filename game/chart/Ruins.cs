using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Remembers which houses burnt in the last battle that was won on an island. The chart shows them until another victory saves them.
/// </summary>
static class Ruins
{
    static string SettingOf(LevelNode level) => $"Ruins {level.levelState.StoryID}";

    public static void Remember(LevelNode level, IEnumerable<House> houses)
    {
        if (level.campaign!.isChapter) Settings.Set(SettingOf(level), Write(houses.Where(static house => house.IsCollapsed)
            .Select(static house => house.worldBounds.Centre.ToGround2D())));
    }

    /// <summary>Where the ruins stand, seen from above with the island's middle as the origin.</summary>
    /// <remarks>Another player on this device may have left some on islands that this one has yet to hold.</remarks>
    public static string Of(LevelNode level) => level.campaign!.isChapter
        ? level.isWon ? Settings.GetText(SettingOf(level)) : ""
        : Write(level.levelState.houses.Where(static house => house.condition == HouseState.HouseCondition.Pillaged)
            .Select(static house => house.rect.Centre));

    static string Write(IEnumerable<Vector2> places) =>
        string.Join(' ', places.Select(static place => FormattableString.Invariant($"{place.X:0.#},{place.Y:0.#}")));

    public static Vector2[] Read(string ruins) =>
        Array.ConvertAll(ruins.Split(' ', StringSplitOptions.RemoveEmptyEntries), static place =>
            place.Split(',') is [var x, var z]
                ? new Vector2(float.Parse(x, CultureInfo.InvariantCulture), float.Parse(z, CultureInfo.InvariantCulture)) : default);
}
