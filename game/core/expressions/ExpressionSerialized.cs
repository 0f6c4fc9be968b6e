namespace InspectorExpressions;

/// <summary>A formula as a text in a field of something else. Each kind of formula declares its own parameters.</summary>
[ByValue]
public abstract class ExpressionSerialized
{
    public string? expression;

    /// <summary>What a formula of this kind may name, in the order in which values are passed.</summary>
    public abstract IReadOnlyList<string> ParameterNames { get; }

    /// <summary>Parameters that are declared with a type that is no number.</summary>
    public abstract IReadOnlyList<string> ParameterWarnings { get; }

    public abstract bool IsValid { get; }

    /// <summary>The error text, or null when the formula is good.</summary>
    public abstract string? Compile();

    public void LogCompileError()
    {
        if (Compile() is { Length: > 0 } error) Log.Error(error);
    }

    protected virtual ExpressionConstants Constatns => ExpressionBuiltins.CreateConstants();

    protected virtual ExpressionFunctions Functions => ExpressionBuiltins.CreateFunctions();
}

/// <summary>
/// Declares its parameters by one method marked <see cref="EvaluatorAttribute"/>, which passes them on:
/// <c>[Evaluator] public float At(int index, float progress) => EvaluateFloat([index, progress]);</c>
/// </summary>
public abstract class ExpressionSerialized<T> : ExpressionSerialized where T : ExpressionSerialized<T>
{
    static readonly EvaluatorParameters declared = new(typeof(T), "LogicExpression");

    readonly Formula formula = new(declared, "LogicExpression");
    string? lastExpression;

    protected ExpressionSerialized() => SelfTypeCheck.Check<T>(this);

    public override IReadOnlyList<string> ParameterNames => declared.names;

    public override IReadOnlyList<string> ParameterWarnings => declared.warnings;

    public override bool IsValid => declared.isValid;

    public override string? Compile()
    {
        var error = formula.Compile(string.IsNullOrEmpty(expression) ? null : expression, Constatns, Functions);
        if (error is null) lastExpression = expression;
        return error;
    }

    public double EvaluateDouble(params ReadOnlySpan<double> values)
    {
        if (!formula.IsCompiled || expression != lastExpression) formula.Require(Compile());
        return formula.Evaluate(values);
    }

    public float EvaluateFloat(params ReadOnlySpan<double> values) => (float)EvaluateDouble(values);

    public bool EvaluateBool(params ReadOnlySpan<double> values) => EvaluateDouble(values) == 1;
}
