/*
 * Strews renderings of one instrument over a stretch of sound at uneven intervals. The constructor
 * reads the instrument and the interval, and Takes picks up optional settings from further lines.
 * Render then steps through time and mixes one rendering per step into a single wave.
 */
namespace Engine;

/// <summary>An instrument that sounds now and then, here and there: gulls, waves on the shore, falling stones.</summary>
sealed class Scatter : Source
{
    readonly Recipe instrument;
    readonly Moving every;
    /// <summary>
    /// While these are null, Render leaves the octave alone, uses 0 decibels and pans to the
    /// middle.
    /// </summary>
    Moving? pitch, gain, pan;

    public Scatter(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments)
    {
        instrument = Find(line, instruments);
        if (!line.Take("every")) throw line.Mistake("\"scatter\" wants an instrument, then \"every\" and seconds");
        every = Moving.Read(line, Unit.Plain, "seconds");
    }

    public static Recipe Find(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments)
    {
        var name = line.Word("an instrument");
        return instruments.GetValueOrDefault(name)
            ?? throw line.Mistake($"There is no instrument \"{name}\" above this line or in an earlier file");
    }

    public override bool Takes(RecipeLine line)
    {
        switch (line.Subject)
        {
            case "pitch": pitch = Moving.Read(line, Unit.Pitch, "a pitch"); return true;
            case "each": gain = Moving.Read(line, Unit.Plain, "decibels"); return true;
            case "pan": pan = Moving.Read(line, Unit.Plain, "-1 (left) to 1 (right)"); return true;
            default: return false;
        }
    }

    public override RawSound Render(in Note note, int frames)
    {
        var wave = new RawSound(frames);
        var number = 0;
        for (var time = 0f; ; number++)
        {
            var one = note.For(number) with { Loop = 0 };
            // The floor of 0.001 keeps time moving, as an interval of zero would never reach the
            // end. With an interval of 2 seconds, a Pick of 0 steps 0.8 seconds, and 0.5 steps 2.
            time += Math.Max(every.At(time, note), 0.001f) * (0.4f + 1.2f * one.Pick);
            var start = RawSound.FramesIn(time);
            if (start >= frames) return wave;
            if (pitch is not null) one = one with { Octave = pitch.At(time, one) };
            wave.Add(instrument.Render(one), start, Loudness.ToGain(gain?.At(time, one) ?? 0), pan?.At(time, one) ?? 0);
        }
    }
}
