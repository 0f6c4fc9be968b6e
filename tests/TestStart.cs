using System.Runtime.CompilerServices;

namespace Tests;

static class TestStart
{
    /// <summary>Whatever a test writes for its user, it is not the one who runs the tests.</summary>
    [ModuleInitializer]
    internal static void Prepare()
    {
        SystemCulture.UseInvariant();
        UserFiles.Folder = Path.Combine(Path.GetTempPath(), $"skerrywar-tests-{Environment.ProcessId}");
        Proto.TablesConfig.LoadAll(Content.Folder);    // as at the start of the program: levels, heroes and skills read them
    }
}
