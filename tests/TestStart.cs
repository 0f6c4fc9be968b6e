using System.Runtime.CompilerServices;
using Varnhold.Skerrywar;

namespace Tests;

static class TestStart
{
    /// <summary>Whatever a test writes for its user, it is not the one who runs the tests.</summary>
    [ModuleInitializer]
    internal static void Prepare()
    {
        SystemCulture.UseInvariant();
        HttpClient.DefaultProxy = new System.Net.WebProxy();    // none: all servers are on this machine
        var folder = Directory.CreateTempSubdirectory("skerrywar-tests-").FullName;
        UserFiles.Folder = folder;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            try { Directory.Delete(folder, recursive: true); }
            catch (IOException) { }    // some systems keep what is still open
        };
        LoggerHelper.Init();    // its file stays there, wherever tests put the user's folder later
        Proto.TablesConfig.LoadAll(Content.Folder);    // as at the start of the program: levels, heroes and skills read them
        _ = LocalizationHelpers.Languages;    // found out once a process, and some tests have a content folder without texts
    }
}
