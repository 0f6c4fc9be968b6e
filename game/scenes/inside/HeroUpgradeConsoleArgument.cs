namespace Varnhold.Skerrywar;

/// <summary>How commands call what heroes learn and carry: by its name in the player's language, without blanks and signs.</summary>
static class HeroUpgradeConsoleArgument
{
    /// <summary>The number in the tables stands for what has no name.</summary>
    public static string ConsoleName(HeroUpgradeDefinition definition) =>
        definition.dbgName.Length == 0 ? definition.uniqueId : ConsoleArgumentHandler.Clean(definition.dbgName);
}
