using System.Globalization;
using System.Text;

namespace Varnhold.Skerrywar;

/// <summary>Writes the log file of one day in the background, line after line, each at once on the disk.</summary>
public sealed class LogWriter
{
    const int DaysKept = 7;

    static readonly Lock gate = new();
    static Task last = Task.CompletedTask;

    readonly StreamWriter? file;

    /// <summary>Whether the last line could not be written. That is said once, not for each line.</summary>
    bool isStuck;

    static LogWriter()
    {
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Flush();
        AppDomain.CurrentDomain.UnhandledException += (_, _) => Flush();
    }

    public LogWriter(string folder, DateTime today)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, MakeLogFilename(today));
            file = new(new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.ReadWrite), new UTF8Encoding(false))
            {
                AutoFlush = true,
            };
            ClearHistoryLog(folder, today);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Complain(e); }
    }

    public static string MakeLogFilename(DateTime day) => $"log_{day.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}.txt";

    static void ClearHistoryLog(string folder, DateTime today)
    {
        var newestToGo = MakeLogFilename(today.AddDays(-DaysKept));
        foreach (var path in Directory.GetFiles(folder, "log_*.txt"))
            if (string.CompareOrdinal(Path.GetFileName(path), newestToGo) <= 0) File.Delete(path);
    }

    public void WriteLog(string line)
    {
        if (file is null) return;
        lock (gate) last = last.ContinueWith(_ => Write(line), TaskScheduler.Default);
    }

    void Write(string line)
    {
        try
        {
            file!.BaseStream.Seek(0, SeekOrigin.End);    // another game of this player may write there, too
            file.WriteLine(line);
            isStuck = false;
        }
        catch (IOException e)
        {
            if (!isStuck) Complain(e);
            isStuck = true;
        }
    }

    /// <summary>Waits until every line is on the disk.</summary>
    public static void Flush()
    {
        Task everything;
        lock (gate) everything = last;
        everything.Wait();
    }

    /// <summary>Writes a problem of the log itself to the console, since the log can't hold it.</summary>
    static void Complain(Exception e) => Console.Error.WriteLine($"There is a problem with the log: {e.Message}");
}
