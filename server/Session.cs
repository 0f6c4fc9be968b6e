namespace Varnhold.Skerrywar.Server;

/// <summary>A player who is connected.</summary>
sealed class Session(ServerLine line, Player player, byte[] saved, int lastCommand)
{
    public ServerLine line { get; } = line;
    public Player player { get; private set; } = player;

    /// <summary>The player as he is stored.</summary>
    public byte[] saved { get; set; } = saved;

    /// <summary>Forgets what a command has changed that was refused or could not be kept.</summary>
    public void Undo() => player = Player.Read(saved, player.uid, player.aid);

    /// <summary>The highest number of a command so far.</summary>
    public int lastCommand { get; set; } = lastCommand;

    public void Send(string name, IMessage message) => line.Send(new Packet(PacketKind.Message, name, message.ToByteArray()));

    public void Send(IEnumerable<(string name, IMessage message)> pushes)
    {
        foreach (var (name, message) in pushes) Send(name, message);
    }
}
