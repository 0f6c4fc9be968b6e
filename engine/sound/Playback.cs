namespace Engine;

/// <summary>The half of a voice that the mixing thread works on.</summary>
/// <remarks>
/// The game's thread owns it while it is idle. After <see cref="Begin"/> the mixing thread does, and the game's thread only
/// writes the goals below, each of which is followed softly. Neither ever waits for the other.
/// </remarks>
sealed class Playback
{
    /// <summary>Share of the way to its goal that a gain goes in a block. It arrives within about a hundredth of a second.</summary>
    const float Pace = 0.25f;

    public struct Track
    {
        public float gainGoal;
        internal SoundSample sample;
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
    int trackCount, waitingBlocks;
    float left, right, room, lowpass;
    Resonance leftFilter, rightFilter;

    // The fade that is under way: from one level to another within some blocks
    float fadeFrom, fadeTo;
    int fadeBlocks, fadeDone;

    public bool IsDone => stage == Stage.Done;

    /// <summary>From the game's thread, with all goals set.</summary>
    /// <param name="delay">Seconds until the first frame.</param>
    public void Begin(SoundSample[] samples, float fadeIn, float delay)
    {
        waitingBlocks = (int)(delay * SoundSample.Rate / MixBlock.Frames);
        trackCount = samples.Length;
        for (var i = 0; i < trackCount; i++)
        {
            tracks[i].sample = samples[i];
            tracks[i].position = 0;
            tracks[i].gain = tracks[i].gainGoal;
        }
        (left, right, room) = still ? default : (leftGoal, rightGoal, roomGoal);
        lowpass = lowpassGoal;
        leftFilter = rightFilter = default;
        endWithin = -1;
        Fade(0, 1, Blocks(fadeIn));
        stage = Stage.Sounding;
    }

    /// <summary>From the game's thread: the sound fades away from the next block on.</summary>
    public void End(float fadeOut) => endWithin = Blocks(fadeOut);

    /// <summary>From the game's thread, once it has seen that the sound is over: the playback is idle again.</summary>
    public void Rest()
    {
        stage = Stage.Idle;
        foreach (ref var track in tracks.AsSpan()) track.sample = null!;
    }

    static int Blocks(float seconds) => (int)MathF.Ceiling(seconds * SoundSample.Rate / MixBlock.Frames);

    void Fade(float from, float to, int blocks) => (fadeFrom, fadeTo, fadeBlocks, fadeDone) = (from, to, blocks, 0);

    /// <summary>How far the voice is faded in at the start of the next block, 0 to 1.</summary>
    float Level => fadeDone >= fadeBlocks ? fadeTo : float.Lerp(fadeFrom, fadeTo, (float)fadeDone / fadeBlocks);

    /// <summary>On the mixing thread: adds the next block to the mix and to what the room hears.</summary>
    public void AddTo(MixBlock mix, MixBlock toRoom, MixBlock own)
    {
        if (stage != Stage.Sounding) return;
        if (endWithin >= 0)
        {
            Fade(Level, 0, endWithin);
            endWithin = -1;
        }
        var ending = fadeTo == 0;
        if (waitingBlocks > 0)
        {
            waitingBlocks--;
            if (ending) stage = Stage.Done;
            return;
        }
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
            track.gain = Follow(from, track.gainGoal);
            track.position = track.sample.AddTo(own, track.position, speed, from, (track.gain - from) / MixBlock.Frames);
            goesOn |= track.sample.Loops || track.position < track.sample.Frames;
        }
        Dull(own);
        Place(own, mix, toRoom);
        if (!goesOn || ending && fadeDone == fadeBlocks) stage = Stage.Done;
    }

    static float Follow(float now, float goal) => MathF.Abs(goal - now) < 1e-5f ? goal : now + (goal - now) * Pace;

    void Dull(MixBlock own)
    {
        lowpass = Follow(lowpass, lowpassGoal);
        if (lowpass >= Bus.Open) return;
        var hertz = float.Exp2(lowpass);
        leftFilter.Tune(hertz, 0.7f);
        rightFilter.Tune(hertz, 0.7f);
        for (var i = 0; i < MixBlock.Frames; i++)
        {
            own.Left[i] = leftFilter.Next(own.Left[i]).Low;
            own.Right[i] = rightFilter.Next(own.Right[i]).Low;
        }
        leftFilter.Settle();
        rightFilter.Settle();
    }

    void Place(MixBlock own, MixBlock mix, MixBlock toRoom)
    {
        // A fade whose gain is squared sounds even to the ear.
        var levelBefore = Level * Level;
        if (fadeDone < fadeBlocks) fadeDone++;
        var level = Level * Level;

        var (leftBefore, rightBefore, roomBefore) = (left, right, room);
        left = Follow(left, still ? 0 : leftGoal);
        right = Follow(right, still ? 0 : rightGoal);
        room = Follow(room, still ? 0 : roomGoal);
        Add(mix.Left, own.Left, leftBefore, left);
        Add(mix.Right, own.Right, rightBefore, right);
        Add(toRoom.Left, own.Left, roomBefore, room);
        Add(toRoom.Right, own.Right, roomBefore, room);

        void Add(float[] all, float[] part, float gainBefore, float gain)
        {
            if (gainBefore == 0 && gain == 0) return;
            gainBefore *= levelBefore;
            MixBlock.Add(all, part, gainBefore, (gain * level - gainBefore) / MixBlock.Frames);
        }
    }
}
