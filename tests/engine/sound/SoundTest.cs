namespace Tests.Engine.Sound;

/// <summary>Hears what a player would hear, without any speakers.</summary>
public abstract class SoundTest : WorldTest
{
    readonly SoundBook before = Sounds.Book;
    protected readonly List<float> left = [], right = [];
    protected readonly List<string> log = [];

    protected SoundTest()
    {
        Mixer.Heard = block =>
        {
            for (var i = 0; i < block.Length; i += 2)
            {
                left.Add(block[i]);
                right.Add(block[i + 1]);
            }
        };
        Log.Written += Note;
    }

    void Note(LogKind kind, string message, string trace) => log.Add(message);

    /// <summary>Takes recipes instead of the game's own and renders them at once.</summary>
    protected static void Read(string recipes)
    {
        Sounds.Book = new(("test.sound", recipes));
        foreach (var sound in Sounds.Book.Events)
            for (var take = 0; take < sound.Takes; take++) sound.Render(take);
    }

    /// <summary>Forgets what was heard so far and listens on.</summary>
    protected void Hear(double seconds)
    {
        left.Clear();
        right.Clear();
        Frames((int)Math.Round(seconds * 60));
    }

    /// <summary>Mean loudness in decibels between two moments.</summary>
    protected static float Level(List<float> ear, double from = 0, double to = double.PositiveInfinity)
    {
        var start = (int)(from * SoundSample.Rate);
        var end = (int)Math.Min(ear.Count, to * SoundSample.Rate);
        return 10 * MathF.Log10((float)ear.Take(start..end).Average(v => (double)v * v) + 1e-14f);
    }

    /// <summary>The largest jump from one frame to the next: a click.</summary>
    protected static float LargestStep(List<float> ear, int from = 0, int to = int.MaxValue)
    {
        var largest = 0f;
        for (var i = Math.Max(from, 1); i < Math.Min(to, ear.Count); i++) largest = Math.Max(largest, Math.Abs(ear[i] - ear[i - 1]));
        return largest;
    }

    public override void Dispose()
    {
        Mixer.Heard = null;
        Log.Written -= Note;
        Sounds.Book = before;
        base.Dispose();
    }
}
