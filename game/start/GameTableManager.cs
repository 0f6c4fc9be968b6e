using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Loads the tables of the game at its start. If one of them is missing, the game can't go on.</summary>
public sealed class GameTableManager : Singleton<GameTableManager>
{
    /// <summary>Makes what follows from the tables. Set by the scene.</summary>
    public Action onLoaded = static () => { };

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
    /// <param name="onAllLoaded">Called if all tables are well. Otherwise the player is told that the game has to be installed
    /// again.</param>
    /// <param name="onProgress">Told how far the start has come. It ends with a half, since the other half is the server's.</param>
    public void LoadAllTables(Action? onAllLoaded = null, Action<float>? onProgress = null) =>
        StartRoutine(Load(onAllLoaded, onProgress), whileOff: true);

    IEnumerator Load(Action? onAllLoaded, Action<float>? onProgress)
    {
        loadedCount = 0;
        var loading = Task.Run(LoadAndCheck);
        for (var isDone = false; !isDone;)
        {
            isDone = loading.IsCompleted;
            onProgress?.Invoke(loadedCount / (2f * TablesConfig.tableNames.Count));
            yield return null;
        }
        if (loading.Exception?.GetBaseException() is { } problem)
        {
            LoggerHelper.Error(problem.Message, isShowStack: false);
            ShowTableErrorDialog();
            yield break;
        }
        onLoaded();
        IsLoaded = true;
        onAllLoaded?.Invoke();
    }

    void LoadAndCheck()
    {
        foreach (var name in TablesConfig.tableNames)
        {
            TablesConfig.Load(name, Content.Text);
            loadedCount++;
        }
        if (string.Join('\n', TablesConfig.BrokenLinks()) is { Length: > 0 } wrong) throw new InvalidDataException(wrong);
    }

    static void ShowTableErrorDialog() => LoginHub.ShowMessageBox?.Invoke(
        ConfigReader.Instance.GetValue("MESSAGE", "CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE"),
        LoginHub.MessageBoxLayout.OK_Only, null,
        left: ConfigReader.Instance.GetValue("MESSAGE", "CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK"));
}
