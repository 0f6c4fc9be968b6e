namespace InspectorExpressions;

/// <summary>A compiled formula with the places of its declared parameters: what the holders of a formula text share.</summary>
sealed class Formula(EvaluatorParameters declared, string kind)
{
    CompiledExpression? compiled;
    Parameter?[] places = [];

    public bool IsCompiled => compiled is not null;

    /// <summary>The error text, or null. After an error the last good formula stays.</summary>
    public string? Compile(string? text, ExpressionConstants constants, ExpressionFunctions functions)
    {
        if (text is null) return "Expression is not set";
        CompiledExpression made;
        try { made = CompiledExpression.Parse(text, constants, functions); }
        catch (ExpressionParseException e) { return e.Message; }

        foreach (var name in made.parameters.Keys)
            if (!declared.names.Contains(name)) return name + " not found in Available parameters";
        compiled = made;
        places = made.Places(declared.names);
        return null;
    }

    public void Require(string? error)
    {
        if (error is not null) throw new InvalidOperationException($"{kind} evaluate error: {error}");
    }

    public double Evaluate(ReadOnlySpan<double> values)
    {
        if (values.Length != declared.names.Count)
            throw new ArgumentException($"Incorrect parameters count passed: {values.Length} but need {declared.names.Count}");
        return compiled!.Evaluate(values, places);
    }
}
