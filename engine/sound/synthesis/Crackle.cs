namespace Engine;

/// <summary>Single ticks at random moments, few loud and many soft: fire, gravel, rain, creaking rope.</summary>
sealed class Crackle(RecipeLine line) : PlainSource
{
    readonly Moving rate = Moving.Read(line, Unit.Plain, "ticks a second");

    protected override void Fill(Span<float> sound, in Note note)
    {
        var chance = new Chance(note.Seed);
        var probability = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % RawSound.Stride == 0) probability = rate.At((float)i / SoundSample.Rate, note) / SoundSample.Rate;
            if (!chance.Bool(probability)) continue;
            var size = chance.Float(-1, 1);
            sound[i] = 6 * size * MathF.Abs(size);
        }
    }
}
