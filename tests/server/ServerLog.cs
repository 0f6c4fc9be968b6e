namespace Tests.Server;

/// <summary>What a server has said, without the line that it writes each minute: on a busy machine a test may take several.</summary>
public sealed class ServerLog : List<string>
{
    public new void Add(string line)
    {
        if (!line.StartsWith("Players: ", StringComparison.Ordinal)) base.Add(line);
    }
}
