namespace Engine;

/// <summary>Noise: white is all hiss, pink even to the ear, brown a deep rumble.</summary>
sealed class Hiss : PlainSource
{
    enum Shade { White, Pink, Brown }

    readonly Shade shade;

    public Hiss(RecipeLine line)
    {
        var name = line.Word("white, pink or brown");
        if (!Enum.TryParse(name, ignoreCase: true, out shade)) throw line.Mistake($"There is no {name} noise: write white, pink or brown");
    }

    protected override void Fill(Span<float> sound, in Note note)
    {
        var chance = new Chance(note.Seed);
        // Three slow followers of the white noise, each for another part of the spectrum, add up to pink.
        float slow = 0, middle = 0, fast = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var white = chance.Float(-0.52f, 0.52f);
            switch (shade)
            {
                case Shade.White:
                    sound[i] = white;
                    break;
                case Shade.Pink:
                    slow = 0.99765f * slow + white * 0.099046f;
                    middle = 0.963f * middle + white * 0.2965164f;
                    fast = 0.57f * fast + white * 1.0526913f;
                    sound[i] = (slow + middle + fast + white * 0.1848f) * 0.6f;
                    break;
                default:
                    slow = 0.996f * slow + white * 0.09f;
                    sound[i] = slow;
                    break;
            }
        }
    }
}
