namespace Varnhold.Skerrywar.Protocol;

/// <summary>What a packet between the game and its server is about.</summary>
public enum PacketKind : byte
{
    /// <summary>From the game: its name is the zone, its bytes are a <see cref="Protocol.Login"/>.</summary>
    Login = 1,

    /// <summary>The server's answer to a login: one byte, 1 for welcome.</summary>
    LoginResult = 2,

    /// <summary>
    /// From the game: a command and its <see cref="Request"/>. From the server: the same name with a <see cref="Response"/>,
    /// or a push with its own message.
    /// </summary>
    Message = 3,
}

/// <summary>One thing that the game or its server says.</summary>
public readonly record struct Packet(PacketKind kind, string name, ReadOnlyMemory<byte> bytes);
