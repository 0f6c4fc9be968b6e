namespace InspectorExpressions;

/// <summary>A formula as a function of numbers.</summary>
public delegate double ResultFunction(double[] values);

/// <summary>A formula with several results as a function of numbers; null if it has only one.</summary>
public delegate double[]? MultiResultFunction(double[] values);

/// <summary>A formula that was read and can be evaluated again and again with new parameters.</summary>
public sealed class CompiledExpression : IExpressionNode
{
    public IExpressionNode? root { get; set; }

    /// <summary>The formula's parameters by name, in the order in which it names them first.</summary>
    public readonly OrderedDictionary<string, Parameter> parameters = new(StringComparer.Ordinal);

    public static CompiledExpression Parse(string text, ExpressionConstants constants, ExpressionFunctions functions) =>
        new ExpressionParser(constants, functions).Parse(text);

    public double Value => root!.Value;

    /// <summary>Sets parameters to values, place by place; what is absent or left over is ignored.</summary>
    public double Evaluate(ReadOnlySpan<double> values, ReadOnlySpan<Parameter?> places)
    {
        Bind(values, places);
        return Value;
    }

    /// <summary>The values of a formula that is a list, such as <c>a, 2*a</c>.</summary>
    public double[]? EvaluateAll(ReadOnlySpan<double> values, ReadOnlySpan<Parameter?> places)
    {
        Bind(values, places);
        return root is ListNode list ? Array.ConvertAll(list.Items, item => item.Value) : null;
    }

    /// <summary>A function of the named parameters, in this order. Names that the formula does not use are ignored.</summary>
    public ResultFunction ToFunction(params string[] names)
    {
        var places = Places(names);
        return values => Evaluate(values, places);
    }

    public MultiResultFunction ToMultiFunction(params string[] names)
    {
        var places = Places(names);
        return values => EvaluateAll(values, places);
    }

    public Parameter?[] Places(IEnumerable<string> names) => [.. names.Select(n => parameters.GetValueOrDefault(n))];

    static void Bind(ReadOnlySpan<double> values, ReadOnlySpan<Parameter?> places)
    {
        for (var i = 0; i < Math.Min(values.Length, places.Length); i++)
            if (places[i] is { } parameter) parameter.Value = values[i];
    }

    public override string ToString() => root?.ToString() ?? "";
}
