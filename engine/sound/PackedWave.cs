using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// What one ear hears of a long sound, in a third of its memory. Frames lie in blocks, each of which guesses the next frame from the two
/// before and keeps only how far it was wrong, in steps as large as the block needs. Any of them can be read by itself.
/// </summary>
sealed class PackedWave
{
    /// <summary>Frames in a block.</summary>
    const int Length = 64;

    /// <summary>Bytes before a block's steps: the two frames before it, the way of guessing and the size of the steps.</summary>
    const int Head = 6;

    const int Size = Head + Length / 2;

    /// <summary>The most steps by which a frame can differ from the guess.</summary>
    const int Most = 7;

    /// <summary>Shares of the last frame and the one before it in the next, in 64ths: for hisses, hums and what lies between.</summary>
    static readonly (int last, int before)[] guesses = [(0, 0), (60, 0), (98, -55), (115, -52), (122, -60), (127, -63),
        (118, -62), (110, -62), (101, -62), (89, -62), (63, -62), (32, -62)];

    /// <summary>Each step is a fifth larger than the one before.</summary>
    static readonly int[] steps = [.. Enumerable.Range(0, 64).Select(static i => (int)MathF.Round(float.Exp2(i / 4f)))];

    readonly byte[] blocks;
    readonly int length;
    readonly short[] waiting = new short[Length];
    int added, last, before;

    /// <param name="length">The frames that will be added.</param>
    public PackedWave(int length)
    {
        this.length = length;
        blocks = new byte[(length + Length - 1) / Length * Size];
    }

    public void Add(ReadOnlySpan<short> frames)
    {
        while (frames.Length > 0)
        {
            var (block, at) = Math.DivRem(added, Length);
            var count = Math.Min(Length - at, frames.Length);
            frames[..count].CopyTo(waiting.AsSpan(at));
            frames = frames[count..];
            added += count;
            if (at + count == Length || added == length) Pack(waiting.AsSpan(0, at + count), blocks.AsSpan(block * Size, Size));
        }
    }

    void Pack(ReadOnlySpan<short> frames, Span<byte> block)
    {
        // The first block begins as if the sound came from somewhere.
        if (added <= Length) (last, before) = (Clamp(2 * frames[0] - frames[1]), Clamp(3 * frames[0] - 2 * frames[1]));
        var (guess, widest) = (0, int.MaxValue);
        for (var i = 0; i < guesses.Length; i++)
            if (Widest(frames, guesses[i]) is var width && width < widest) (guess, widest) = (i, width);
        var step = 0;
        while (steps[step] * Most < widest && step < steps.Length - 1) step++;

        BinaryPrimitives.WriteInt16LittleEndian(block, (short)last);
        BinaryPrimitives.WriteInt16LittleEndian(block[2..], (short)before);
        (block[4], block[5]) = ((byte)guess, (byte)step);
        var (a, b) = guesses[guess];
        for (var i = 0; i < frames.Length; i++)
        {
            var expected = last * a + before * b >> 6;
            var count = Math.Clamp((int)MathF.Round((float)(frames[i] - expected) / steps[step]), -Most - 1, Most);
            block[Head + i / 2] |= (byte)((count & 15) << i % 2 * 4);
            (last, before) = (Clamp(expected + count * steps[step]), last);
        }
    }

    static int Clamp(int frame) => Math.Clamp(frame, short.MinValue, short.MaxValue);

    /// <summary>How far a way of guessing would be wrong at the most.</summary>
    int Widest(ReadOnlySpan<short> frames, (int last, int before) shares)
    {
        var (widest, one, two) = (0, last, before);
        foreach (var frame in frames)
        {
            widest = Math.Max(widest, Math.Abs(frame - (one * shares.last + two * shares.before >> 6)));
            (one, two) = (frame, one);
        }
        return widest;
    }

    /// <summary>Unpacks a stretch of frames.</summary>
    public void Read(int first, Span<short> into)
    {
        Span<short> part = stackalloc short[Length];
        for (var done = 0; done < into.Length;)
        {
            var (block, skipped) = Math.DivRem(first + done, Length);
            Unpack(blocks.AsSpan(block * Size, Size), part);
            var count = Math.Min(Length - skipped, into.Length - done);
            part.Slice(skipped, count).CopyTo(into[done..]);
            done += count;
        }
    }

    static void Unpack(ReadOnlySpan<byte> block, Span<short> part)
    {
        int last = BinaryPrimitives.ReadInt16LittleEndian(block), before = BinaryPrimitives.ReadInt16LittleEndian(block[2..]);
        var ((a, b), step) = (guesses[block[4]], steps[block[5]]);
        for (var i = 0; i < part.Length; i++)
        {
            var count = (block[Head + i / 2] >> i % 2 * 4 << 28) >> 28;    // four bits, the first of them its sign
            (last, before) = (Clamp((last * a + before * b >> 6) + count * step), last);
            part[i] = (short)last;
        }
    }
}
