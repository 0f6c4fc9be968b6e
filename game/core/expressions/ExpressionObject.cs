namespace InspectorExpressions;

/// <summary>A formula as a data asset of its own.</summary>
public abstract class ExpressionObject : DataAsset
{
    public string? expression;

    public string? Expression => expression;

    public abstract IReadOnlyList<string> ParameterNames { get; }

    public abstract IReadOnlyList<string> ParameterWarnings { get; }

    public abstract bool IsValid { get; }

    /// <summary>The error text, or null when the formula is good.</summary>
    public abstract string? Compile();

    protected virtual ExpressionConstants Constatns => ExpressionBuiltins.CreateConstants();

    protected virtual ExpressionFunctions Functions => ExpressionBuiltins.CreateFunctions();
}

/// <summary>What yes/no formulas and numeric ones have in common. The text is compiled once; later changes to it have no effect.</summary>
public abstract class ExpressionObject<T> : ExpressionObject where T : ExpressionObject<T>
{
    readonly EvaluatorParameters declared;
    readonly Formula formula;

    private protected ExpressionObject(EvaluatorParameters declared, string kind)
    {
        SelfTypeCheck.Check<T>(this);
        this.declared = declared;
        formula = new(declared, kind);
    }

    public override IReadOnlyList<string> ParameterNames => declared.names;

    public override IReadOnlyList<string> ParameterWarnings => declared.warnings;

    public override bool IsValid => declared.isValid;

    public override string? Compile() => formula.Compile(expression, Constatns, Functions);

    public double Evaluate(params ReadOnlySpan<double> values)
    {
        if (!formula.IsCompiled) formula.Require(Compile());
        return formula.Evaluate(values);
    }
}

/// <summary>A formula that says yes (1) or no (0).</summary>
public abstract class LogicExpressionObject<T>() : ExpressionObject<T>(declared, "LogicExpression") where T : LogicExpressionObject<T>
{
    static readonly EvaluatorParameters declared = new(typeof(T), "LogicExpression");
}

/// <summary>A formula that gives a number.</summary>
public abstract class MathExpressionObject<T>() : ExpressionObject<T>(declared, "MathExpression") where T : MathExpressionObject<T>
{
    static readonly EvaluatorParameters declared = new(typeof(T), "MathExpression");
}

static class SelfTypeCheck
{
    /// <summary>A class that names itself as the type argument of its base must mean itself: a copied line easily names another.</summary>
    public static void Check<T>(object self)
    {
        if (self is not T) throw new InvalidOperationException($"Type {self.GetType()} must recur itself but recurred {typeof(T)}");
    }
}
