namespace Varnhold.Skerrywar;

/// <summary>The checksum of ZIP archives.</summary>
public static class Crc32
{
    static readonly uint[] table = [.. Enumerable.Range(0, 256)
        .Select(i => Enumerable.Range(0, 8).Aggregate((uint)i, (crc, _) => (crc & 1) == 0 ? crc >> 1 : crc >> 1 ^ 0xEDB88320))];

    /// <param name="before">The checksum of the bytes that came before these.</param>
    public static uint Of(ReadOnlySpan<byte> bytes, uint before = 0)
    {
        var crc = ~before;
        foreach (var b in bytes) crc = table[(crc ^ b) & 0xFF] ^ crc >> 8;
        return ~crc;
    }
}
