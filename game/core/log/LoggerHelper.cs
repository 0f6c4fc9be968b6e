using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>The game's log. Any thread may write to it; nobody waits for the disk, and what is masked costs nothing.</summary>
/// <remarks>
/// <para>
/// <c>net</c>, <c>player</c>, <c>start</c> and <c>ui</c> write here, where a line names the code that wrote it. The rest of the game
/// writes to the engine's <see cref="Log"/>, unless an error has to tell how the program came to it. All ends up in the same file.
/// </para>
/// A line is a sentence: what happened, to what, and what the game does now. Some lines keep odd words, since tools look for them, and
/// so do people who read players' reports.
/// </remarks>
public static class LoggerHelper
{
    const LogLevel all = (LogLevel)63;

    static readonly Lazy<LogWriter> writer = new(() => new(Path.Combine(UserFiles.Folder, "log"), DateTime.Now));
    static long index = -1;

    /// <summary>Whether this thread tells the engine's listeners of an error that stands in the log already, as one of them.</summary>
    [ThreadStatic] static bool isWritten;

    public static LogLevel CurrentLogLevels { get; private set; } = all;

    /// <summary>Writes down the engine's messages from now on.</summary>
    public static void Listen() => Log.Written += static (kind, message, trace) =>
    {
        if (!isWritten) ProcessExceptionReport(message, trace, kind);
    };

    /// <summary>Starts today's file. Without this call the first line does so.</summary>
    public static void Init() => _ = writer.Value;

    /// <summary>Silences levels, but only if all of them are still heard.</summary>
    /// <returns>The levels that are heard now.</returns>
    public static LogLevel Mask(LogLevel level)
    {
        if (Hears(level)) CurrentLogLevels ^= level;
        return CurrentLogLevels;
    }

    /// <summary>Lets all levels be heard again.</summary>
    public static void Unmask() => CurrentLogLevels = all;

    static bool Hears(LogLevel level) => (CurrentLogLevels & level) == level;

    /// <param name="isShowStack">Whether the line names the code that wrote it.</param>
    public static void Debug(object? message, bool isShowStack = true,
        [CallerFilePath] string file = "", [CallerMemberName] string member = "")
    {
        if (Hears(LogLevel.DEBUG))
            Write($" [DEBUG]: {Caller(isShowStack, file, member)}{message} Index = {Interlocked.Increment(ref index)}");
    }

    public static void Info(object? message, bool isShowStack = true,
        [CallerFilePath] string file = "", [CallerMemberName] string member = "")
    {
        if (Hears(LogLevel.INFO)) Write($" [INFO]: {Caller(isShowStack, file, member)}{message}");
    }

    public static void Warning(object? message, bool isShowStack = true,
        [CallerFilePath] string file = "", [CallerMemberName] string member = "")
    {
        if (Hears(LogLevel.WARNING)) Write($" [WARNING]: {Caller(isShowStack, file, member)}{message}");
    }

    /// <summary>Writes an error down, and tells whoever listens to the engine: the terminal, and the test that plays the game.</summary>
    /// <param name="isShowStack">Whether the line says how the program came to this point.</param>
    public static void Error(object? message, bool isShowStack = true)
    {
        if (!Hears(LogLevel.ERROR)) return;
        var trace = isShowStack ? new StackTrace(1).ToString() : "";
        Write($" [ERROR]: {message}\n{trace}");
        Tell(() => Log.Error($"{message}", trace));
    }

    /// <summary>The same for an exception that the game lives on after.</summary>
    public static void Except(Exception ex, object? message = null)
    {
        if (!Hears(LogLevel.EXCEPT)) return;
        Write($" [EXCEPT]: {(message is null ? "" : message + "\n")}{ex.Message}{ex.GetBaseException().StackTrace}");
        Tell(() => Log.Exception(ex, message));
        OnScreenDebug.ShowException(ex, $"{message}", 20);
    }

    static void Tell(Action tell)
    {
        isWritten = true;
        try { tell(); }
        finally { isWritten = false; }
    }

    /// <summary>Writes down a message of the engine.</summary>
    public static void ProcessExceptionReport(string message, string stackTrace, LogKind type)
    {
        var level = type switch
        {
            LogKind.Error => LogLevel.ERROR,
            LogKind.Warning => LogLevel.WARNING,
            LogKind.Exception => LogLevel.EXCEPT,
            _ => LogLevel.DEBUG,
        };
        if (Hears(level)) Write($" [SYS_{level}]: {message}\n{stackTrace}");
    }

    /// <summary>
    /// Each class has a file of its own, so the file names the class; unlike the stack it also does so for lambdas and inlined calls.
    /// </summary>
    static string Caller(bool shown, string file, string member) => shown ? $"{Path.GetFileNameWithoutExtension(file)}.{member}(): " : "";

    static void Write(string message) =>
        writer.Value.WriteLog(DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss,fff", CultureInfo.InvariantCulture) + message);
}
