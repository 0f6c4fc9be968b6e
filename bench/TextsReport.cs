using Engine;
using Tests.Core;

namespace Bench;

/// <summary>What the texts of the game's languages lack, and which don't fit where they are shown.</summary>
static class TextsReport
{
    /// <summary>When more texts than this are missing, they are only counted.</summary>
    const int fewest = 12;

    /// <param name="only">The language to look at, such as "de"; nothing for all that are open.</param>
    public static void Write(string? only)
    {
        // The texts as they stand in the repository are newer than those that were copied beside the program.
        if (Directory.Exists("content/texts")) Content.Folder = Path.GetFullPath("content");
        foreach (var language in TextCheck.Languages.Where(row => only is null ? row.IsOpen == 1 : row.LanguageKey == only))
            WriteOne(language.LanguageKey);
    }

    static void WriteOne(string language)
    {
        var missing = TextCheck.Missing(language).ToArray();
        var faults = TextCheck.Faults(language);
        if (TextCheck.MissingFont(language) is { } font) Console.WriteLine($"{language}: not measured, the font {font} is missing here");
        Console.WriteLine($"{language}: {missing.Length} missing, {faults.Count} wrong");
        foreach (var key in missing.Length > fewest ? [] : missing) Console.WriteLine($"  {key}\tis missing");
        foreach (var fault in faults) Console.WriteLine($"  {fault}");
    }
}
