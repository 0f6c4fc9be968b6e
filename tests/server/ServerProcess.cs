using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tests.Server;

/// <summary>A server in a process of its own, on ports that it finds itself. It can be killed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly string settings;
    Process process = null!;

    /// <param name="giftWords">Words, and what each gives once.</param>
    /// <param name="certificate">A PEM file with the private key, too. Without it nothing is encrypted.</param>
    public ServerProcess(
        string folder, string database, Dictionary<string, int> giftWords,
        string? certificate = null, int mostConnectionsFromOneAddress = 100_000)
    {
        settings = Path.Combine(folder, $"{Guid.NewGuid():N}.json");
        File.WriteAllText(settings, JsonSerializer.Serialize(new
        {
            database,
            giftWords,
            certificate,
            privateKey = certificate,
            content = Path.Combine(AppContext.BaseDirectory, "content"),
            webPort = 0,
            mostConnectionsFromOneAddress,
            servers = new[] { new { id = 1, name = "Home", zone = "home", host = "localhost", port = 0 } },
        }));
        Start();
    }

    /// <summary>What it says once players can come.</summary>
    public string Welcome { get; private set; } = "";
    public int WebPort { get; private set; }
    public int GamePort { get; private set; }

    /// <summary>Starts it, also again after its death.</summary>
    public void Start()
    {
        process?.Dispose();
        process = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Skerrywar.Server.dll"), settings])
        {
            RedirectStandardOutput = true, Environment = { ["LC_ALL"] = "th_TH.UTF-8" },
        })!;
        string? line;
        do line = process.StandardOutput.ReadLine() ?? throw new IOException("The server ended."); while (!line.Contains("welcome"));
        Welcome = line;
        var ports = Regex.Matches(line, @"port (\d+)");
        (WebPort, GamePort) = (Port(0), Port(1));
        _ = process.StandardOutput.ReadToEndAsync();        // or it would wait for a reader

        int Port(int place) => int.Parse(ports[place].Groups[1].Value, CultureInfo.InvariantCulture);
    }

    public void Kill() => process.Kill();

    public Task EndAsync() => process.WaitForExitAsync();

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
