namespace Varnhold.Skerrywar;

/// <summary>Numbers that change with the level of a squad.</summary>
public static class LevelTable
{
    static bool hasComplained;

    /// <summary>
    /// The entry for a squad's level. Squads beyond the table's ends fight like those at its ends. A single entry is meant for all levels.
    /// </summary>
    /// <param name="firstLevel">The level of the first entry. Untrained squads have level 0 and use that entry, too.</param>
    public static T AtLevel<T>(this T[] table, int level, int firstLevel)
    {
        var index = level - firstLevel;
        if (index >= table.Length && table.Length > 1 && !hasComplained)
        {
            hasComplained = true;
            Log.Warning($"A table of {table.Length} levels was asked for level {level}. Its last one holds");
        }
        return table[Math.Clamp(index, 0, table.Length - 1)];
    }

    /// <summary>
    /// A copy of a table with all values multiplied by a factor. The table itself stays as it is, since others may use it.
    /// </summary>
    public static float[] Times(this float[] table, float factor) => Array.ConvertAll(table, value => value * factor);

    public static AttackSettings[] Times(this AttackSettings[] table, AttackSettings factors) =>
        Array.ConvertAll(table, value => AttackSettings.Product(value, factors));
}
