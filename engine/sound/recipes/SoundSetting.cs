namespace Engine;

/// <summary>A number of an event: a part that stays, and parts that follow what the game says about the event.</summary>
sealed class SoundSetting
{
    readonly List<(int Parameter, Curve Curve)> following = [];
    float steady;

    /// <summary>
    /// Reads "-12" or "by Intensity 0:-40 0.5:-6 1:0". A setting may have one line of the first kind and several of the second.
    /// </summary>
    /// <param name="parameters">Names the event knows; a new one is added.</param>
    /// <param name="ofPitch">Whether the setting is a pitch, written in Hz and kept in octaves.</param>
    public void Read(RecipeLine line, List<string> parameters, bool ofPitch = false)
    {
        if (!line.Take("by"))
        {
            steady = Value(line.Number("a number, or \"by\" and a parameter"));
            return;
        }
        var name = line.Word("the name of a parameter");
        if (!parameters.Contains(name)) parameters.Add(name);
        if (parameters.Count > SoundEvent.MostParameters)
            throw line.Mistake($"An event follows at most {SoundEvent.MostParameters} parameters");
        var points = new List<(float, float)>();
        while (line.HasMore)
        {
            var pair = line.Word("pairs").Split(':');
            if (pair.Length != 2 || !RecipeLine.TryNumber(pair[0], out var at) || !RecipeLine.TryNumber(pair[1], out var value))
                throw line.Mistake("After the parameter come pairs of its value and what it does, such as 0:-40 1:0");
            if (points.Count > 0 && at <= points[^1].Item1) throw line.Mistake("The parameter's values must rise from pair to pair");
            points.Add((at, Value(value)));
        }
        if (points.Count == 0) throw line.Mistake("After the parameter come pairs such as 0:-40 1:0");
        following.Add((parameters.IndexOf(name), Curve.Linear([.. points])));

        float Value(float number) =>
            !ofPitch ? number : number > 0 ? MathF.Log2(number) : throw line.Mistake("A pitch in Hz is more than 0");
    }

    public bool IsUsed => steady != 0 || following.Count > 0;

    public float At(ReadOnlySpan<float> parameters)
    {
        var value = steady;
        foreach (var (parameter, curve) in following) value += curve.At(parameters[parameter]);
        return value;
    }
}
