namespace Tests;

/// <summary>An empty world for each test. A test in which the engine logs an exception that nobody asked for has failed.</summary>
public abstract class WorldTest : IDisposable
{
    protected readonly Scene scene;

    /// <summary>Warnings and errors logged so far.</summary>
    protected readonly List<string> complaints = [];
    readonly List<string> exceptions = [];

    protected WorldTest()
    {
        GameLoop.Reset();
        Settings.Open(null);
        Log.Written += Listen;
        scene = Scenes.Create("Test");
    }

    void Listen(LogKind kind, string message, string trace)
    {
        if (kind == LogKind.Exception) exceptions.Add(message + "\n" + trace);
        if (kind is LogKind.Warning or LogKind.Error) complaints.Add(message);
    }

    /// <summary>Takes the exceptions logged so far, so that they don't fail the test.</summary>
    protected List<string> TakeExceptions()
    {
        var taken = exceptions.ToList();
        exceptions.Clear();
        return taken;
    }

    /// <summary>Runs frames of a sixtieth of a second.</summary>
    protected static void Frames(int count = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < count; i++) GameLoop.Frame(seconds);
    }

    public virtual void Dispose()
    {
        GameLoop.Reset();
        Log.Written -= Listen;
        GC.SuppressFinalize(this);
        Assert.True(exceptions.Count == 0, string.Join("\n", exceptions));
    }
}
