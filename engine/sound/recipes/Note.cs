namespace Engine;

/// <summary>What a recipe is played with. All its chance comes from the seed, so the same note always sounds the same.</summary>
/// <param name="Seed">Decides every random choice.</param>
/// <param name="Octave">Pitch of the note, in octaves above 1 Hz: what "x1" in an instrument means.</param>
/// <param name="Held">Seconds until the player lets go.</param>
/// <param name="Loop">Seconds after which a lasting sound must be where it began; 0 for a sound that ends.</param>
readonly record struct Note(int Seed, float Octave = Note.A4, float Held = 0, float Loop = 0)
{
    const float A4 = 8.78135971f;

    /// <summary>The note for a part of the recipe, with random choices of its own.</summary>
    public Note For(int part) => this with { Seed = unchecked((int)Mix((uint)Seed * 0x9E3779B9 + (uint)part)) };

    /// <summary>A random number from 0 to 1, always the same for the same note.</summary>
    public float Pick => Mix((uint)Seed ^ 0x5bd1e995) / (float)uint.MaxValue;

    static uint Mix(uint x)
    {
        x = (x ^ (x >> 16)) * 0x7feb352d;
        x = (x ^ (x >> 15)) * 0x846ca68b;
        return x ^ (x >> 16);
    }

    /// <summary>Reads "D3" or "F#4" or "Bb2" as octaves above 1 Hz.</summary>
    public static bool TryPitch(ReadOnlySpan<char> name, out float octave)
    {
        octave = 0;
        if (name.Length < 2) return false;
        var steps = "C D EF G A B".IndexOf(name[0]);
        if (steps < 0 || name[0] == ' ') return false;
        name = name[1..];
        if (name[0] is '#' or 'b')
        {
            steps += name[0] == '#' ? 1 : -1;
            name = name[1..];
        }
        if (name.Length != 1 || !char.IsAsciiDigit(name[0])) return false;
        octave = A4 + (steps - 9) / 12f + (name[0] - '4');
        return true;
    }
}
