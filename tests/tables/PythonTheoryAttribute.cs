namespace Tests.Tables;

/// <summary>A test that needs Python. Where there is none it says so, but for CI, which has to have it.</summary>
public sealed class PythonTheoryAttribute : TheoryAttribute
{
    static readonly bool isInstalled = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Any(static folder => File.Exists(Path.Combine(folder, "python3")));

    public PythonTheoryAttribute()
    {
        if (!isInstalled && Environment.GetEnvironmentVariable("CI") is null) Skip = "Python is not installed.";
    }
}
