using System.Buffers.Binary;
using System.Text;
using System.Text.Unicode;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>
/// Writes packets to a stream and reads them back. On the stream a packet is the length of all that follows (4 bytes, lowest first),
/// its kind, the length of its name, the name in UTF-8 and its bytes.
/// </summary>
static class PacketStream
{
    const int headLength = 4 + 1 + 1;

    public static async ValueTask WriteAsync(Stream stream, Packet packet, CancellationToken cancel)
    {
        var nameLength = Encoding.UTF8.GetByteCount(packet.name);
        var buffer = new byte[headLength + nameLength + packet.bytes.Length];
        BinaryPrimitives.WriteInt32LittleEndian(buffer, buffer.Length - 4);
        buffer[4] = (byte)packet.kind;
        buffer[5] = checked((byte)nameLength);
        Encoding.UTF8.GetBytes(packet.name, buffer.AsSpan(headLength));
        packet.bytes.Span.CopyTo(buffer.AsSpan(headLength + nameLength));
        await stream.WriteAsync(buffer, cancel).ConfigureAwait(false);
    }

    /// <summary>The next packet, or none at the end of the stream.</summary>
    /// <exception cref="InvalidDataException">What comes is no packet.</exception>
    public static async ValueTask<Packet?> ReadAsync(Stream stream, int largestPacket, CancellationToken cancel)
    {
        var head = new byte[headLength];
        var read = await stream.ReadAtLeastAsync(head, headLength, throwOnEndOfStream: false, cancel).ConfigureAwait(false);
        if (read < headLength)
            return null;

        var rest = BinaryPrimitives.ReadInt32LittleEndian(head) - 2;
        int nameLength = head[5];
        if (rest < nameLength || rest > largestPacket || !Enum.IsDefined((PacketKind)head[4]))
            throw new InvalidDataException("This is no packet: kind " + head[4] + ", length " + rest + ".");

        var body = new byte[rest];
        await stream.ReadExactlyAsync(body, cancel).ConfigureAwait(false);
        if (!Utf8.IsValid(body.AsSpan(0, nameLength))) throw new InvalidDataException("This is no packet: its name is no text.");
        return new Packet((PacketKind)head[4], Encoding.UTF8.GetString(body, 0, nameLength), body.AsMemory(nameLength));
    }
}
