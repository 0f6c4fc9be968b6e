namespace Engine;

/// <summary>The one room that all sounds share: its walls answer for about a second, softer and duller each time.</summary>
sealed class Room
{
    /// <summary>Seconds until the answer has fallen by 60 decibels.</summary>
    const float Decay = 1.1f;

    const float Dullness = 0.45f;

    /// <summary>Gain with which the room's answer to a steady sound is as loud as the sound.</summary>
    const float Return = 0.5f;

    /// <summary>
    /// Share of its way that the difference between the ears follows the answer in each frame: below about 800 Hz both ears hear the same.
    /// A low tone would else lean to the wall that happens to suit its pitch.
    /// </summary>
    const float Narrowing = 0.1f;

    /// <summary>Milliseconds from wall to wall, without common divisors so that no pitch stands out.</summary>
    static readonly float[] ways = [23.1f, 29.3f, 34.7f, 41.9f, 47.3f, 53.9f, 61.1f, 67.7f];

    readonly float[][] lines = [.. ways.Select(w => new float[(int)(w * SoundSample.Rate / 1000)])];
    readonly float[] losses = [.. ways.Select(w => MathF.Pow(0.001f, w / 1000 / Decay))];
    readonly int[] places = new int[ways.Length];
    readonly float[] dull = new float[ways.Length];
    float lowSide;
    int silentBlocks = int.MaxValue / 2;

    /// <summary>Adds the room's answer to the mix.</summary>
    public void AddTo(MixBlock mix, MixBlock heard)
    {
        silentBlocks = IsSilent(heard) ? silentBlocks + 1 : 0;
        if (silentBlocks > 2 * Decay * SoundSample.Rate / MixBlock.Frames) return;

        Span<float> back = stackalloc float[8];
        for (var i = 0; i < MixBlock.Frames; i++)
        {
            var sum = 0f;
            for (var line = 0; line < back.Length; line++)
            {
                var value = lines[line][places[line]];
                dull[line] += (value - dull[line]) * (1 - Dullness);
                back[line] = dull[line] * losses[line];
                sum += back[line];
            }
            var left = back[0] - back[2] + back[4] - back[6];
            var right = back[1] - back[3] + back[5] - back[7];
            lowSide += ((left - right) / 2 - lowSide) * Narrowing;
            mix.Left[i] += Return * (left - lowSide);
            mix.Right[i] += Return * (right + lowSide);

            // Every wall throws back to all others what reaches it, and loses nothing by that.
            sum *= 2f / back.Length;
            for (var line = 0; line < back.Length; line++)
            {
                var fresh = (line & 1) == 0 ? heard.Left[i] : heard.Right[i];
                lines[line][places[line]] = back[line] - sum + fresh;
                if (++places[line] == lines[line].Length) places[line] = 0;
            }
        }
    }

    static bool IsSilent(MixBlock heard) =>
        !heard.Left.AsSpan().ContainsAnyExceptInRange(-1e-7f, 1e-7f) && !heard.Right.AsSpan().ContainsAnyExceptInRange(-1e-7f, 1e-7f);
}
