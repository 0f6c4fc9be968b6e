using System.Diagnostics;

namespace Tests.Server;

/// <summary>A PostgreSQL database of its own, in a folder that vanishes with it.</summary>
public sealed class Postgres : IDisposable
{
    const string debian = "/usr/lib/postgresql";

    /// <summary>Where the programs lie; null where PostgreSQL isn't installed.</summary>
    static readonly string? programs =
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Concat(Versions()).FirstOrDefault(HasAll);

    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    Process? process;

    /// <summary>What a server's settings call it.</summary>
    public string Place => $"Host={folder};Username=game;Database=postgres;Pooling=false";

    /// <summary>Another one that is empty.</summary>
    public string NewPlace()
    {
        using var connection = new Npgsql.NpgsqlConnection(Place);
        connection.Open();
        using var make = new Npgsql.NpgsqlCommand("CREATE DATABASE other", connection);
        make.ExecuteNonQuery();
        return Place.Replace("postgres", "other");
    }

    public static bool IsInstalled => programs is not null;

    static IEnumerable<string> Versions() =>
        Directory.Exists(debian) ? Directory.GetDirectories(debian).Select(static version => version + "/bin") : [];

    static bool HasAll(string folder) => File.Exists(Path.Combine(folder, "initdb")) && File.Exists(Path.Combine(folder, "postgres"));

    public Postgres()
    {
        if (!IsInstalled) return;
        if (Environment.IsPrivilegedProcess) Run("chown", "nobody", folder).WaitForExit();
        using var made = RunAsOther("initdb",
            "-D", folder + "/data", "-U", "game", "-A", "trust", "-E", "UTF8", "--no-locale", "--no-sync");
        made.WaitForExit();
        if (made.ExitCode != 0) throw new IOException("The database can't be made.");
        Start();
    }

    public void Start()
    {
        process = RunAsOther("postgres", "-D", folder + "/data", "-k", folder, "-c", "listen_addresses=");
        for (var clock = Stopwatch.StartNew(); !File.Exists(folder + "/.s.PGSQL.5432"); Thread.Sleep(10))
            if (clock.Elapsed.TotalSeconds > 30 || process.HasExited) throw new IOException("The database does not start.");
    }

    /// <summary>As when its machine loses power.</summary>
    public void Kill()
    {
        process!.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        File.Delete(folder + "/.s.PGSQL.5432");
        File.Delete(folder + "/data/postmaster.pid");
    }

    /// <summary>It refuses to run for the root user.</summary>
    static Process RunAsOther(string program, params string[] words)
    {
        program = Path.Combine(programs!, program);
        return Environment.IsPrivilegedProcess
            ? Run("setpriv", ["--reuid=nobody", "--regid=nogroup", "--clear-groups", program, .. words]) : Run(program, words);
    }

    static Process Run(string program, params string[] words)
    {
        var process = new Process { StartInfo = new(program, words) { RedirectStandardOutput = true, RedirectStandardError = true } };
        process.OutputDataReceived += static (_, _) => { };
        process.ErrorDataReceived += static (_, _) => { };
        process.Start();
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        return process;
    }

    public void Dispose()
    {
        if (process is not null) Kill();
        Directory.Delete(folder, recursive: true);
    }
}
