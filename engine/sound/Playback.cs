namespace Engine;

/// <summary>The half of a voice that the mixing thread works on.</summary>
/// <remarks>
/// The game's thread owns it while it is idle. After <see cref="Begin"/> the mixing thread does, and the game's thread only
/// writes the goals below, each of which is followed softly. Neither ever waits for the other.
/// </remarks>
sealed class Playback
{
    /// <summary>Share of the way to its goal that a gain goes in a block: about a hundredth of a second in all.</summary>
    const float Follow = 0.25f;

    public struct Track
    {
        public float GainGoal;
        internal Sample sample;
        internal double position;
        internal float gain;
    }

    enum Stage { Idle, Sounding, Done }

    // Goals, written by the game's thread at any time
    public readonly Track[] tracks = new Track[SoundEvent.MostTracks];
    public float leftGoal, rightGoal, roomGoal, lowpassGoal, speed;
    public volatile bool still;
    volatile int endWithin = -1;

    volatile Stage stage;
    int trackCount;
    float left, right, room, lowpass;
    Resonance leftFilter, rightFilter;

    // The fade that is under way: from one level to another within some frames
    float fadeFrom, fadeTo;
    int fadeFrames, fadeDone;

    public bool IsDone => stage == Stage.Done;

    /// <summary>From the game's thread, with all goals set: the next block starts with the first frame.</summary>
    public void Begin(Sample[] samples, float fadeIn)
    {
        trackCount = samples.Length;
        for (var i = 0; i < trackCount; i++)
        {
            tracks[i].sample = samples[i];
            tracks[i].position = 0;
            tracks[i].gain = tracks[i].GainGoal;
        }
        (left, right, room) = still ? default : (leftGoal, rightGoal, roomGoal);
        lowpass = lowpassGoal;
        leftFilter = rightFilter = default;
        endWithin = -1;
        Fade(0, 1, (int)(fadeIn * Sample.Rate));
        stage = Stage.Sounding;
    }

    /// <summary>From the game's thread: fade away from the next block on.</summary>
    public void End(float fadeOut) => endWithin = (int)(fadeOut * Sample.Rate);

    /// <summary>From the game's thread: it has seen that the sound is over.</summary>
    public void Rest()
    {
        stage = Stage.Idle;
        foreach (ref var track in tracks.AsSpan()) track.sample = null!;
    }

    void Fade(float from, float to, int frames) => (fadeFrom, fadeTo, fadeFrames, fadeDone) = (from, to, frames, 0);

    float Level(int frame) => frame >= fadeFrames ? fadeTo : float.Lerp(fadeFrom, fadeTo, (float)frame / fadeFrames);

    /// <summary>On the mixing thread: adds the next block to the mix and to what the room hears.</summary>
    public void AddTo(Block mix, Block toRoom, Block own)
    {
        if (stage != Stage.Sounding) return;
        if (endWithin >= 0)
        {
            Fade(Level(fadeDone), 0, endWithin);
            endWithin = -1;
        }
        var ending = fadeTo == 0;
        if (still && left == 0 && right == 0 && room == 0)
        {
            if (ending) stage = Stage.Done;
            return;
        }

        own.Clear();
        var goesOn = false;
        foreach (ref var track in tracks.AsSpan(0, trackCount))
        {
            var from = track.gain;
            track.gain = Near(from, track.GainGoal);
            track.position = track.sample.AddTo(own.Left, own.Right, track.position, speed, from, (track.gain - from) / Block.Frames);
            goesOn |= track.sample.Loops || track.position < track.sample.Frames;
        }
        Dull(own);
        Place(own, mix, toRoom);
        fadeDone = Math.Min(fadeDone + Block.Frames, fadeFrames);
        if (!goesOn || ending && fadeDone == fadeFrames) stage = Stage.Done;
    }

    static float Near(float now, float goal) => MathF.Abs(goal - now) < 1e-5f ? goal : now + (goal - now) * Follow;

    void Dull(Block own)
    {
        lowpass = Near(lowpass, lowpassGoal);
        if (lowpass >= Bus.Open) return;
        var hertz = float.Exp2(lowpass);
        leftFilter.Tune(hertz, 0.7f);
        rightFilter.Tune(hertz, 0.7f);
        foreach (ref var value in own.Left.AsSpan()) value = leftFilter.Next(value).Low;
        foreach (ref var value in own.Right.AsSpan()) value = rightFilter.Next(value).Low;
    }

    void Place(Block own, Block mix, Block toRoom)
    {
        var (fromLeft, fromRight, fromRoom) = (left, right, room);
        (left, right, room) = still
            ? (Near(left, 0), Near(right, 0), Near(room, 0))
            : (Near(left, leftGoal), Near(right, rightGoal), Near(room, roomGoal));
        for (var i = 0; i < Block.Frames; i++)
        {
            var way = (i + 1f) / Block.Frames;
            var level = Level(fadeDone + i);
            level *= level;
            var leftValue = own.Left[i] * level;
            var rightValue = own.Right[i] * level;
            mix.Left[i] += leftValue * float.Lerp(fromLeft, left, way);
            mix.Right[i] += rightValue * float.Lerp(fromRight, right, way);
            var toWalls = float.Lerp(fromRoom, room, way);
            toRoom.Left[i] += leftValue * toWalls;
            toRoom.Right[i] += rightValue * toWalls;
        }
    }
}
