namespace InspectorExpressions;

/// <summary>
/// The constants and functions that every formula can use. Each call gives new tables, so that their owner may change them.
/// </summary>
public static class ExpressionBuiltins
{
    public static ExpressionConstants CreateConstants() => new()
    {
        { "k_pi", () => Math.PI },
        { "k_e", () => Math.E },
    };

    public static ExpressionFunctions CreateFunctions()
    {
        var chance = new Random();
        return new()
        {
            { "f_sqrt", a => Math.Sqrt(At(a, 0)) },
            { "f_abs", a => Math.Abs(At(a, 0)) },
            { "f_ln", a => Math.Log(At(a, 0)) },
            { "f_floor", a => Math.Floor(At(a, 0)) },
            { "f_ceiling", a => Math.Ceiling(At(a, 0)) },
            { "f_round", a => Math.Round(At(a, 0), MidpointRounding.ToEven) },
            { "f_sin", a => Math.Sin(At(a, 0)) },
            { "f_cos", a => Math.Cos(At(a, 0)) },
            { "f_tan", a => Math.Tan(At(a, 0)) },
            { "f_asin", a => Math.Asin(At(a, 0)) },
            { "f_acos", a => Math.Acos(At(a, 0)) },
            { "f_atan", a => Math.Atan(At(a, 0)) },
            { "f_atan2", a => Math.Atan2(At(a, 0), At(a, 1)) },
            { "f_min", a => Math.Min(At(a, 0), At(a, 1)) },
            { "f_max", a => Math.Max(At(a, 0), At(a, 1)) },
            { "f_clamp", a => Math.Min(Math.Max(At(a, 0), At(a, 1)), At(a, 2)) },
            { "f_clamp01", a => Math.Min(Math.Max(At(a, 0), 0), 1) },
            {
                "f_rnd", a => a.Length switch
                {
                    1 => chance.NextDouble() * a[0],
                    2 => a[0] + chance.NextDouble() * (a[1] - a[0]),
                    _ => chance.NextDouble(),
                }
            },
        };

        static double At(double[] arguments, int i) => i < arguments.Length ? arguments[i] : 0;
    }
}
