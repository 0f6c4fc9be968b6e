namespace Engine;

/// <summary>How much a message matters. The numbers are stored in reports.</summary>
public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <summary>Messages of the engine and the game. Who listens decides where they go.</summary>
/// <remarks>Nobody adds who has written a message, so it has to name what it is about.</remarks>
public static class Log
{
    /// <summary>Told of each message: kind, text and stack trace. May be raised on any thread.</summary>
    public static event Action<LogKind, string, string>? Written;

    public static void Info(string message) => Write(LogKind.Info, message);

    public static void Warning(string message) => Write(LogKind.Warning, message);

    public static void Error(string message) => Write(LogKind.Error, message);

    /// <param name="trace">How the program came to this point.</param>
    public static void Error(string message, string trace) => Write(LogKind.Error, message, trace);

    /// <param name="where">What failed: a component says its object's path.</param>
    public static void Exception(Exception exception, object? where = null)
    {
        var cause = exception is System.Reflection.TargetInvocationException { InnerException: { } inner } ? inner : exception;
        Write(LogKind.Exception, $"{(where is null ? "" : where + ": ")}{cause.GetType().Name}: {cause.Message}", cause.StackTrace ?? "");
    }

    static void Write(LogKind kind, string message, string trace = "") => Written?.Invoke(kind, message, trace);
}
