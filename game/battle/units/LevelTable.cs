namespace Varnhold.Skerrywar;

/// <summary>Numbers that change with the level of a squad.</summary>
public static class LevelTable
{
    static bool hasComplained;

    /// <summary>The entry for a level. Squads beyond the table's ends fight like those at its ends.</summary>
    /// <param name="firstLevel">That of the first entry. Squads without any training have level 0 and count as it, too.</param>
    public static T AtLevel<T>(this T[] table, int level, int firstLevel)
    {
        var index = level - firstLevel;
        if (index >= table.Length && !hasComplained)
        {
            hasComplained = true;
            Log.Warning($"A table of {table.Length} levels was asked for level {level}");
        }
        return table[Math.Clamp(index, 0, table.Length - 1)];
    }

    /// <summary>A table like this one with all values by a factor. This one stays, since others may use it.</summary>
    public static float[] Times(this float[] table, float factor) => Array.ConvertAll(table, value => value * factor);

    public static AttackSettings[] Times(this AttackSettings[] table, AttackSettings factors) =>
        Array.ConvertAll(table, value => AttackSettings.Product(value, factors));
}
