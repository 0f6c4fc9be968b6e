using System.Diagnostics;

namespace Tests.Tables;

/// <summary>What the scripts know of the islands, the economy and the raiders' pictures holds for the tables as they are.</summary>
public sealed class ScriptTests : IDisposable
{
    readonly string copy = Directory.CreateTempSubdirectory("tables").FullName;

    public void Dispose() => Directory.Delete(copy, recursive: true);

    [PythonTheory]
    [InlineData("check-levels.py")]
    [InlineData("check-tables.py")]
    public void Nothing_is_wrong_with_the_tables(string script) => Assert.Equal("", Run(script, Artifacts.Repository));

    /// <summary>Somebody has changed a table or drawing, and forgotten to run the script. Or he changed what it writes by hand.</summary>
    [PythonTheory]
    [InlineData("make-levels.py", "levels", "tables")]
    [InlineData("make-raider-pictures.py", "pictures/soldiers", "pictures/raiders")]
    public void What_a_script_writes_is_up_to_date(string script, params string[] folders)
    {
        var files = folders.SelectMany(static folder => Directory.GetFiles(Path.Combine(Artifacts.Repository, "content", folder)))
            .ToDictionary(static file => Path.GetRelativePath(Artifacts.Repository, file), File.ReadAllText);
        foreach (var (name, text) in files.Append(new($"scripts/{script}", File.ReadAllText($"{Artifacts.Repository}/scripts/{script}"))))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(copy, name))!);
            File.WriteAllText(Path.Combine(copy, name), text);
        }
        Run(script, copy);
        Assert.All(files, file => Assert.True(file.Value == File.ReadAllText(Path.Combine(copy, file.Key)),
            $"scripts/{script} would change {file.Key}"));
    }

    /// <returns>What the script complains of.</returns>
    static string Run(string script, string root)
    {
        using var run = Process.Start(new ProcessStartInfo("python3", [Path.Combine(root, "scripts", script)])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        var errors = run.StandardError.ReadToEndAsync();
        var said = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        Assert.Equal("", errors.Result);
        return said;
    }
}
