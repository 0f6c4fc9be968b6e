using System.Security.Cryptography;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// A connection by which an account plays at this server. It knows nothing of the player, who may go on at another server at any time.
/// </summary>
sealed class Session(ServerLine line, long aid)
{
    public ServerLine line { get; } = line;
    public long aid { get; } = aid;

    /// <summary>Tells this connection from all others, also from an earlier one of the same game with the same token.</summary>
    public string connection { get; } = RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Whether the game knows that it has been let in, and hears more than that.</summary>
    public volatile bool isWelcome;

    public void Send(string name, IMessage message) => line.Send(new Packet(PacketKind.Message, name, message.ToByteArray()));

    public void Send(IEnumerable<(string name, IMessage message)> words)
    {
        foreach (var (name, message) in words) Send(name, message);
    }
}
