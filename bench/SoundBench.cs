using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>
/// Mixes as many sounds as there can be for one buffer of the sound device (512 frames, 10.7 ms), and renders all recipes of the game.
/// </summary>
[MemoryDiagnoser]
public class SoundBench
{
    readonly float[] block = new float[MixBlock.Frames * 2];
    SoundBook book = null!;

    [GlobalSetup]
    public void Fill()
    {
        Read();
        Sounds.Book = new(("bench", string.Concat(Enumerable.Range(0, Sounds.MostVoices).Select(i => $"""
            event Hum{i}
              loop 2
              lowpass {(i % 2 == 0 ? 1000 : 20000)}
              room -10
              noise pink
                wide 1

            """))));
        foreach (var sound in Sounds.Book.Events) sound.Render(0);
        foreach (var name in Sounds.Names) Sounds.Play(name);
        GameLoop.Frame(1 / 60.0);
    }

    [Benchmark]
    public void Mix_64_voices_for_a_buffer()
    {
        for (var i = 0; i < 512; i += MixBlock.Frames) Mixer.Mix(block);
    }

    [Benchmark]
    public void Read() => book = new(Content.Files("sounds", ".sound").Select(f => (f, Content.Text(f)!)));

    [Benchmark]
    public void Render_all()
    {
        Read();
        foreach (var sound in book.Events)
            for (var take = 0; take < sound.Takes; take++) sound.Render(take);
    }
}
