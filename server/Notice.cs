namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Something to be done on a connection, which may be at another server: the message that it names is sent, or without one the server
/// hangs up.
/// </summary>
readonly record struct Notice(string connection, string name, byte[] message)
{
    /// <summary>The database passes on no more than that.</summary>
    const int longest = 7999;

    public static Notice HangUp(string connection) => new(connection, "", []);

    public static Notice Push(string connection, string name, IMessage message) => new(connection, name, message.ToByteArray());

    /// <summary>In a text for other servers. If it would be too long they hang up: the game comes back and hears everything.</summary>
    public override string ToString() =>
        $"{connection} {name} {Convert.ToBase64String(message)}" is { Length: <= longest } text ? text : HangUp(connection).ToString();

    public static Notice Read(string text) =>
        text.Split(' ') is [var connection, var name, var message] ? new(connection, name, Convert.FromBase64String(message)) : HangUp("");
}
