using System.Net.Security;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>
/// One end of a connection between the game and its server, over the network or within one process. Sending never waits, and what the
/// other end says waits until it is taken.
/// </summary>
public sealed class ServerLine : IDisposable
{
    /// <summary>The most packets that may wait to be read. An end that leaves more unread is taken for gone.</summary>
    const int mostWaiting = 1024;

    /// <summary>The most bytes that the game takes in one packet. All that a player has is a hundredth of that.</summary>
    const int largestReply = 4 << 20;

    static readonly TimeSpan patienceWithSlowReaders = TimeSpan.FromSeconds(20);

    readonly ChannelReader<Packet> incoming;
    readonly ChannelWriter<Packet> outgoing;

    ServerLine(ChannelReader<Packet> incoming, ChannelWriter<Packet> outgoing, Task closed)
    {
        this.incoming = incoming;
        this.outgoing = outgoing;
        Closed = closed;
    }

    /// <summary>Whether something may still come. False once the other end has hung up and all that it said has been taken.</summary>
    public bool IsOpen => !incoming.Completion.IsCompleted;

    /// <summary>Done when all that was sent before hanging up is on its way.</summary>
    public Task Closed { get; }

    /// <summary>Makes both ends of a connection within this process.</summary>
    public static (ServerLine game, ServerLine server) Pair()
    {
        var toServer = Channel.CreateBounded<Packet>(mostWaiting);
        var toGame = Channel.CreateBounded<Packet>(mostWaiting);
        return (new ServerLine(toGame.Reader, toServer.Writer, Task.CompletedTask),
            new ServerLine(toServer.Reader, toGame.Writer, Task.CompletedTask));
    }

    /// <summary>
    /// Calls a server. With <paramref name="secure"/> its certificate has to be valid for the host.
    /// </summary>
    public static async Task<ServerLine> ConnectAsync(string host, int port, bool secure, CancellationToken cancel)
    {
        var socket = new TcpClient { NoDelay = true };
        try
        {
            await socket.ConnectAsync(host, port, cancel).ConfigureAwait(false);
            Stream stream = socket.GetStream();
            if (secure)
            {
                var encrypted = new SslStream(stream);
                await encrypted.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = host }, cancel)
                    .ConfigureAwait(false);
                stream = encrypted;
            }
            return Over(stream, largestReply);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>A connection over a stream, which it closes at its end.</summary>
    /// <param name="mostUnread">The most packets that are read ahead. Whoever says more has to wait.</param>
    public static ServerLine Over(Stream stream, int largestPacket, int mostUnread = mostWaiting)
    {
        var read = Channel.CreateBounded<Packet>(mostUnread);
        var toWrite = Channel.CreateBounded<Packet>(mostWaiting);
        _ = ReadAllAsync(stream, largestPacket, read.Writer);
        return new ServerLine(read.Reader, toWrite.Writer, WriteAllAsync(stream, toWrite.Reader));
    }

    public void Send(Packet packet)
    {
        if (!outgoing.TryWrite(packet))
            Dispose();
    }

    public bool TryReceive(out Packet packet) => incoming.TryRead(out packet);

    /// <summary>Waits until there is something to take. False when nothing will come any more.</summary>
    public ValueTask<bool> WaitAsync(CancellationToken cancel) => incoming.WaitToReadAsync(cancel);

    /// <summary>Hangs up. What has been sent before still arrives.</summary>
    public void Dispose() => outgoing.TryComplete();

    static async Task ReadAllAsync(Stream stream, int largestPacket, ChannelWriter<Packet> read)
    {
        try
        {
            while (await PacketStream.ReadAsync(stream, largestPacket, default).ConfigureAwait(false) is { } packet)
                await read.WriteAsync(packet).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ObjectDisposedException or SocketException)
        {
            // A torn connection ends like one that was closed, and whoever sends rubbish is not listened to any longer.
        }
        finally
        {
            read.TryComplete();
            await stream.DisposeAsync().ConfigureAwait(false);
        }
    }

    static async Task WriteAllAsync(Stream stream, ChannelReader<Packet> toWrite)
    {
        try
        {
            while (await toWrite.WaitToReadAsync().ConfigureAwait(false))
            {
                using var patience = new CancellationTokenSource(patienceWithSlowReaders);
                while (toWrite.TryRead(out var packet))
                    await PacketStream.WriteAsync(stream, packet, patience.Token).ConfigureAwait(false);
                await stream.FlushAsync(patience.Token).ConfigureAwait(false);
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or SocketException or OperationCanceledException)
        {
            // The reading side notices the same and tells the owner.
        }
        finally
        {
            await stream.DisposeAsync().ConfigureAwait(false);
        }
    }
}
