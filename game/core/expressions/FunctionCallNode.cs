namespace InspectorExpressions;

/// <summary>
/// Several values side by side: the arguments of a function, or the results of a whole formula. Where one value is wanted, the first one
/// counts.
/// </summary>
public sealed class ListNode(IExpressionNode[] items) : IExpressionNode
{
    public IExpressionNode[] Items => items;
    public double Value => items.Length == 0 ? 0 : items[0].Value;
    public override string ToString() => string.Join<IExpressionNode>(", ", items);
}

/// <summary>A function with its arguments, or a constant (no arguments).</summary>
public sealed class FunctionCallNode(string name, Func<double[], double> function, IExpressionNode[]? arguments) : IExpressionNode
{
    readonly double[] values = new double[arguments?.Length ?? 0];   // the same array is handed to the function each time

    public double Value
    {
        get
        {
            for (var i = 0; i < values.Length; i++) values[i] = arguments![i].Value;
            return function(values);
        }
    }

    public override string ToString() => arguments is null ? name : $"{name}( {string.Join<IExpressionNode>(", ", arguments)} )";
}

/// <summary>Lets a named constant stand where a function is expected.</summary>
public sealed class ConstantAsFunction(string name, Func<double> constant)
{
    public string name { get; } = name;
    public double Invoke(double[] arguments) => constant();
}
