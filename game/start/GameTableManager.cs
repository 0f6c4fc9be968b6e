using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Loads the tables of the game at its start. If one of them is missing, the game can't go on.</summary>
public sealed class GameTableManager : Singleton<GameTableManager>
{
    /// <summary>Makes what follows from the tables. Set by the scene.</summary>
    public Action onLoaded = static () => { };

    static int tableCount => TablesConfig.tableNames.Count;

    int loadedCount;

    public bool IsLoaded { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        TablesConfig.getTable = GetTable;
    }

    /// <summary>The table of this name; null, with a line in the log, as long as it isn't loaded.</summary>
    public static Iproto? GetTable(string name)
    {
        var table = TablesConfig.Loaded(name);
        if (table is null) LoggerHelper.Warning($"Table Name == {name} Not Found in already loaded protos!");
        return table;
    }

    /// <summary>Loads all tables over frames.</summary>
    /// <param name="onAllLoaded">Told which file is missing or broken; null if all are well.</param>
    /// <param name="onProgress">Told how far the start has come. It ends with a half, since the other half is the server's.</param>
    public void LoadAllTables(Action<string?>? onAllLoaded = null, Action<float>? onProgress = null) =>
        StartRoutine(Load(onAllLoaded, onProgress), whileOff: true);

    IEnumerator Load(Action<string?>? onAllLoaded, Action<float>? onProgress)
    {
        loadedCount = 0;
        var loading = Task.Run(LoadAndCheck);
        for (var isDone = false; !isDone;)
        {
            isDone = loading.IsCompleted;
            onProgress?.Invoke(loadedCount / (2f * tableCount));
            yield return null;
        }
        if (loading.Result is var (file, problem))
        {
            LoggerHelper.Error(problem, isShowStack: false);
            onAllLoaded?.Invoke(file);
            yield break;
        }
        onLoaded();
        IsLoaded = true;
        onAllLoaded?.Invoke(null);
    }

    static string? Read(string path)
    {
        LoggerHelper.Info("load txt: " + path);
        var text = Content.Text(path);
        LoggerHelper.Info("load txt1: " + path);
        return text;
    }

    (string file, string problem)? LoadAndCheck()
    {
        foreach (var name in TablesConfig.tableNames)
        {
            try { TablesConfig.Load(name, Read); }
            catch (InvalidDataException e) { return (TablesConfig.PathOf(name), e.Message); }
            loadedCount++;
            LoggerHelper.Info("load txt3: " + TablesConfig.PathOf(name));
        }
        foreach (var name in TablesConfig.tableNames)
            if (string.Join('\n', TablesConfig.Loaded(name)!.BrokenLinks()) is { Length: > 0 } wrong)
                return (TablesConfig.PathOf(name), wrong);
        return null;
    }
}
