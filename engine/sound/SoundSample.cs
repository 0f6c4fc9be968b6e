using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A finished sound in memory: 16 bits a frame and ear, stretched so that its highest peak uses them all. Long ones can be packed.
/// </summary>
sealed class SoundSample
{
    /// <summary>Frames a second, here and in the whole mixer.</summary>
    public const int Rate = 48000;

    /// <summary>Power of the loudest moment of every finished sound: 18 decibels below full scale.</summary>
    static readonly float standardPower = MathF.Pow(10, -1.8f);

    /// <summary>Frames beyond either end, so that reading between frames needs no care there.</summary>
    const int Before = 1, After = 3;

    /// <summary>The frames for each ear, or one row for both. Null once they are packed.</summary>
    short[][]? ears;

    PackedWave[]? packed;
    readonly float scale;

    public SoundSample(RawSound wave, bool loops)
    {
        Loops = loops;
        var power = wave.IsMono ? Loudness.LoudestPower(wave.Left) : Loudness.LoudestPower(wave.Left, wave.Right);
        var peak = Math.Max(Peak(wave.Left), wave.IsMono ? 0 : Peak(wave.Right));
        Frames = loops ? wave.Frames : Math.Max(1, Length(wave, peak * 0.0003f));
        scale = power > 0 ? peak / short.MaxValue * MathF.Sqrt(standardPower / power) : 0;
        ears = wave.IsMono ? [Stretch(wave.Left, peak)] : [Stretch(wave.Left, peak), Stretch(wave.Right, peak)];
    }

    /// <summary>Reads what <see cref="Write"/> has written.</summary>
    public SoundSample(BinaryReader reader, bool loops)
    {
        (Loops, Frames, scale) = (loops, reader.ReadInt32(), reader.ReadSingle());
        var (count, length) = (reader.ReadBoolean() ? 1 : 2, Before + Frames + After);
        if (IsLong) packed = SoundPacker.Read(reader, count, length);
        else ears = [.. Enumerable.Range(0, count).Select(_ => ReadExactly(reader, length))];
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(Frames);
        writer.Write(scale);
        writer.Write(ears!.Length == 1);
        if (IsLong) SoundPacker.Write(writer, ears, Loops ? Frames : 0);
        else
            foreach (var ear in ears) WriteExactly(writer, ear);
    }

    /// <summary>Whether the sound is so long that it must be packed.</summary>
    bool IsLong => Frames > Sounds.LongestPrepared * Rate;

    /// <summary>Makes a long sound small. To be called when it is written.</summary>
    public void Pack()
    {
        if (!IsLong) return;
        packed = [.. ears!.Select(static ear =>
        {
            var wave = new PackedWave(ear.Length);
            wave.Add(ear);
            return wave;
        })];
        ears = null;
    }

    /// <summary>Writes how much steeper the wave gets from frame to frame. These are small numbers, which can be compressed well.</summary>
    static void WriteExactly(BinaryWriter writer, short[] ear)
    {
        var bends = new short[ear.Length];
        for (int i = 0, last = 0, step = 0; i < ear.Length; i++)
        {
            bends[i] = (short)(ear[i] - last - step);
            (last, step) = (ear[i], ear[i] - last);
        }
        writer.Write(MemoryMarshal.AsBytes(bends.AsSpan()));
    }

    static short[] ReadExactly(BinaryReader reader, int length)
    {
        var ear = new short[length];
        reader.ReadExactly(MemoryMarshal.AsBytes(ear.AsSpan()));
        for (int i = 0, last = 0, step = 0; i < ear.Length; i++)
        {
            step += ear[i];
            last += step;
            ear[i] = (short)last;
        }
        return ear;
    }

    public int Frames { get; }

    public bool Loops { get; }

    static float Peak(float[] channel)
    {
        var peak = 0f;
        foreach (var value in channel) peak = Math.Max(peak, MathF.Abs(value));
        return peak;
    }

    static int Length(RawSound wave, float silence)
    {
        var end = wave.Frames;
        while (end > 0 && MathF.Abs(wave.Left[end - 1]) <= silence && (wave.IsMono || MathF.Abs(wave.Right[end - 1]) <= silence)) end--;
        return end;
    }

    short[] Stretch(float[] channel, float peak)
    {
        var ear = new short[Before + Frames + After];
        var factor = peak > 0 ? short.MaxValue / peak : 0;
        for (var i = 0; i < Frames; i++) ear[Before + i] = (short)MathF.Round(channel[i] * factor);
        if (!Loops) return ear;
        ear[0] = ear[Frames];
        for (var i = 0; i < After; i++) ear[Before + Frames + i] = ear[Before + i % Frames];
        return ear;
    }

    /// <summary>Adds what sounds from <paramref name="position"/> on to a block, at a speed and with a gain that moves evenly.</summary>
    /// <returns>Where to go on.</returns>
    public double AddTo(MixBlock block, double position, double speed, float gain, float gainStep)
    {
        Span<float> stretch = stackalloc float[MixBlock.Frames];
        for (var done = 0; done < MixBlock.Frames;)
        {
            if (position >= Frames)
            {
                if (!Loops) return Frames;
                position %= Frames;
            }
            var count = Math.Min(MixBlock.Frames - done, (int)Math.Ceiling((Frames - position) / speed));
            var part = stretch[..count];
            var now = (gain + done * gainStep) * scale;
            Read(0, position, speed, part);
            MixBlock.Add(block.Left.AsSpan(done, count), part, now, gainStep * scale);
            if ((ears ?? (Array)packed!).Length > 1) Read(1, position, speed, part);
            MixBlock.Add(block.Right.AsSpan(done, count), part, now, gainStep * scale);
            position += count * speed;
            done += count;
        }
        return position;
    }

    void Read(int ear, double position, double speed, Span<float> into)
    {
        var first = (int)position;
        if (speed == 1 && position == first)
        {
            var frames = Unpacked(ear, Before + first, stackalloc short[into.Length]);
            for (var i = 0; i < frames.Length; i++) into[i] = frames[i];
            return;
        }
        var near = Unpacked(ear, first, stackalloc short[(int)(position + (into.Length - 1) * speed) - first + 4]);
        for (var i = 0; i < into.Length; i++)
        {
            var at = position + i * speed;
            var frame = (int)at;
            into[i] = Between(near.Slice(frame - first, 4), (float)(at - frame));
        }
    }

    /// <param name="room">Where as many frames can be unpacked as are asked for.</param>
    ReadOnlySpan<short> Unpacked(int ear, int first, Span<short> room)
    {
        if (ears is not null) return ears[ear].AsSpan(first, room.Length);
        packed![ear].Read(first, room);
        return room;
    }

    /// <summary>A smooth line through four neighbours, from the second to the third.</summary>
    static float Between(ReadOnlySpan<short> near, float t)
    {
        float a = near[0], b = near[1], c = near[2], d = near[3];
        var slope = (c - a) * 0.5f;
        var bend = a - 2.5f * b + 2 * c - 0.5f * d;
        return ((0.5f * (d - a) + 1.5f * (b - c)) * t + bend) * t * t + slope * t + b;
    }
}
