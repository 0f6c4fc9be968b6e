using System.Reflection;

namespace Varnhold.Skerrywar;

/// <summary>
/// Does what a developer has typed: the name of one of the <see cref="DebugCommands"/>, and a word for it if it needs one.
/// </summary>
static class DebugConsole
{
    sealed record Command(string name, DebugScope scope, MethodInfo method)
    {
        public Type? argument { get; } = method.GetParameters() is [var one] ? one.ParameterType : null;

        readonly HeroUpgradeTypeEnum[] upgrades = method.GetParameters() is [var one]
            ? [.. one.GetCustomAttributes<UpgradeTypeFilterAttribute>().Select(static filter => filter.type)] : [];

        public bool Takes(object thing) =>
            upgrades.Length == 0 || thing is HeroUpgradeDefinition upgrade && upgrades.Contains(upgrade.typeEnum);

        public object? Parse(string line) =>
            ConsoleArgumentHandler.Parse(argument!, Rest(line)!) is { } thing && Takes(thing) ? thing : null;

        /// <returns>The part of a line after the command's name; null if it is a line for another one.</returns>
        public string? Rest(string line)
        {
            if (!line.StartsWith(name, StringComparison.OrdinalIgnoreCase)) return null;
            return line.Length == name.Length ? "" : line[name.Length] == ' ' ? line[name.Length..].Trim() : null;
        }
    }

    static readonly Command[] commands =
        [.. from method in typeof(DebugCommands).GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly)
            let mark = method.GetCustomAttribute<DebugCommandAttribute>()
            where mark is not null
            orderby mark.name
            select new Command(mark.name, mark.scope, method)];

    static DebugScope Here =>
        Stack.Instance.islandState.IsActive ? DebugScope.Level
        : Stack.Instance.campaignState.IsActive ? DebugScope.Campaign
        : DebugScope.MainMenu;

    static IEnumerable<Command> Offered => commands.Where(static command => (command.scope & Here) != 0);

    /// <summary>Lines that could be meant by what has been typed so far.</summary>
    public static IEnumerable<string> Suggest(string typed)
    {
        if (Find(typed) is not { argument: { } kind } command)
            return Offered.Select(static command => command.name).Where(name => ConsoleArgumentHandler.Goes(name, typed));
        return ConsoleArgumentHandler.Suggest(kind, command.Rest(typed)!, command.Takes).Select(name => $"{command.name} {name}");
    }

    /// <summary>Whether a line is a whole command, with all that it needs.</summary>
    public static bool IsWhole(string line) => Find(line) is { } command
        && (command.argument is null || command.Parse(line) is not null);

    /// <summary>
    /// Whether a line is meant as it stands. Part of a name isn't, though a sound or a text of that name could be tried.
    /// </summary>
    public static bool IsMeant(string line) => IsWhole(line) && Suggest(line).ToList() is var offered
        && (offered.Count == 0 || offered.Exists(other => other.Equals(line, StringComparison.OrdinalIgnoreCase)));

    /// <returns>What the command has to say.</returns>
    public static string Run(string line)
    {
        var command = Find(line)!;
        object?[] words = command.argument is null ? [] : [command.Parse(line)];
        return command.method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, words, null) as string ?? "Done";
    }

    static Command? Find(string line) =>
        Offered.Where(command => command.Rest(line) is not null).MaxBy(static command => command.name.Length);
}
