using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>Packs long sounds to a fifteenth of their size (Opus), with losses that nobody hears.</summary>
static class SoundPacker
{
    /// <summary>Frames in a packet.</summary>
    const int Length = SoundSample.Rate / 50;

    /// <summary>Packets before the sound's start, in which the decoder finds into it.</summary>
    const int RunUp = 4;

    const int BitsPerSecond = 64000, MostBytes = 1275;

    static SoundPacker() => OpusCodecFactory.AttemptToUseNativeLibrary = false;    // every machine hears the same

    /// <param name="ears">A channel for each ear, or one for both.</param>
    /// <param name="loop">Frames after which the sound begins again; 0 if it ends.</param>
    public static void Write(BinaryWriter writer, short[][] ears, int loop)
    {
        using var encoder = OpusCodecFactory.CreateEncoder(SoundSample.Rate, ears.Length, OpusApplication.OPUS_APPLICATION_AUDIO);
        (encoder.Bitrate, encoder.Complexity) = (BitsPerSecond * ears.Length, 5);
        writer.Write(encoder.Lookahead);
        var frames = new short[Length * ears.Length];
        var packet = new byte[MostBytes];
        for (var start = -RunUp * Length; start < ears[0].Length + encoder.Lookahead; start += Length)
        {
            for (var i = 0; i < frames.Length; i++)
            {
                var at = start + i / ears.Length;
                if (loop > 0) at = (at + loop) % loop;
                frames[i] = at >= 0 && at < ears[0].Length ? ears[i % ears.Length][at] : (short)0;
            }
            var size = encoder.Encode(frames, Length, packet, packet.Length);
            writer.Write((short)size);
            writer.Write(packet, 0, size);
        }
    }

    /// <param name="length">Frames for each ear.</param>
    public static PackedWave[] Read(BinaryReader reader, int ears, int length)
    {
        using var decoder = OpusCodecFactory.CreateDecoder(SoundSample.Rate, ears);
        var late = reader.ReadInt32();
        var waves = new PackedWave[ears];
        for (var ear = 0; ear < ears; ear++) waves[ear] = new(length);
        var (frames, own) = (new short[Length * ears], new short[Length]);
        for (var start = -RunUp * Length - late; start < length; start += Length)
        {
            decoder.Decode(reader.ReadBytes(reader.ReadInt16()), frames, Length);
            var (from, to) = (Math.Max(0, -start), Math.Min(Length, length - start));
            for (var ear = 0; ear < ears && from < to; ear++)
            {
                for (var i = from; i < to; i++) own[i] = frames[i * ears + ear];
                waves[ear].Add(own.AsSpan(from..to));
            }
        }
        return waves;
    }
}
