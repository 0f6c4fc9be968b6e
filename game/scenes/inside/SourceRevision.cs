using System.ComponentModel;
using System.Diagnostics;

namespace Varnhold.Skerrywar;

/// <summary>Which sources the program was made of. Git is asked when the game is built, and what it says is kept beside the program.</summary>
public static class SourceRevision
{
    static readonly string file = Path.Combine(AppContext.BaseDirectory, "made", "sources.txt");

    /// <summary>What was kept. Empty for a program that was only compiled, or came without a repository.</summary>
    public static string Kept => File.Exists(file) ? File.ReadAllText(file) : "";

    public static string ShortHash => RunGit("rev-parse --short HEAD");

    public static string CommitDate => RunGit("show -s --format=%ci");

    public static string BranchName => RunGit("rev-parse --abbrev-ref HEAD");

    public static void Keep()
    {
        if (ShortHash is { Length: > 0 } hash) File.WriteAllText(file, $"{hash} {CommitDate} (branch: {BranchName})");
    }

    /// <returns>What git says; nothing if it fails or isn't there.</returns>
    internal static string RunGit(string arguments)
    {
        try
        {
            using var git = Process.Start(new ProcessStartInfo("git", arguments)
            {
                WorkingDirectory = Path.Combine(Content.Folder, ".."), CreateNoWindow = true,
                RedirectStandardOutput = true, RedirectStandardError = true,
            })!;
            return git.StandardOutput.ReadToEnd().TrimEnd('\r', '\n');
        }
        catch (Exception e) when (e is Win32Exception or IOException)
        {
            Log.Warning($"Attempting to call git command failed\n{e.Message}");
            return "";
        }
    }
}
