namespace Engine;

/// <summary>What the program was started with.</summary>
public static class CommandLine
{
    public static IReadOnlyList<string> Arguments { get; internal set; } = Environment.GetCommandLineArgs()[1..];

    /// <summary>Whether a switch such as "noautopause" was given, in any letter case.</summary>
    public static bool Has(string name) => Arguments.Contains(name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The words that follow a switch, such as "screen market".</summary>
    public static IEnumerable<string> After(string name) =>
        Arguments.SkipWhile(word => !word.Equals(name, StringComparison.OrdinalIgnoreCase)).Skip(1);
}
