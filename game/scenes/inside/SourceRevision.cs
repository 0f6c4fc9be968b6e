using System.Reflection;

namespace Varnhold.Skerrywar;

/// <summary>Which sources the program was made of. The build writes it into the program.</summary>
static class SourceRevision
{
    public static string ShortHash { get; } = typeof(SourceRevision).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!
        .InformationalVersion.Split('+') is [_, { Length: > 7 } hash] ? hash[..7] : "";

    /// <summary>When the sources were last changed, and on which branch.</summary>
    public static string DateAndBranch { get; } = typeof(SourceRevision).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .FirstOrDefault(static data => data.Key == "Sources")?.Value ?? "";
}
