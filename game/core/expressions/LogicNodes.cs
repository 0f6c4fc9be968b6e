using System.Globalization;

namespace InspectorExpressions;

/// <summary>Is 0 as soon as an item is exactly 0; the rest is not read then.</summary>
public sealed class AndNode(IExpressionNode[] items) : IExpressionNode
{
    public double Value
    {
        get
        {
            foreach (var item in items)
                if (item.Value == 0) return 0;
            return 1;
        }
    }

    public override string ToString() => $"( {string.Join<IExpressionNode>(" && ", items)} )";
}

/// <summary>Is 1 as soon as an item is exactly 1; the rest is not read then.</summary>
public sealed class OrNode(IExpressionNode[] items) : IExpressionNode
{
    public double Value
    {
        get
        {
            foreach (var item in items)
                if (item.Value == 1) return 1;
            return 0;
        }
    }

    public override string ToString() => $"( {string.Join<IExpressionNode>(" || ", items)} )";
}

public sealed class NotNode(IExpressionNode operand) : IExpressionNode
{
    public double Value => 1 - operand.Value;
    public override string ToString() => $"( !{operand} )";
}

/// <summary>Reads the condition and then one of the two branches; only exactly 1 counts as true.</summary>
public sealed class ConditionalNode(IExpressionNode condition, IExpressionNode then, IExpressionNode otherwise) : IExpressionNode
{
    public double Value => condition.Value == 1 ? then.Value : otherwise.Value;
    public override string ToString() => $"( {condition} ? {then} : {otherwise} )";
}

/// <summary>Compares two values. Its text shows the values, since those are what one looks for.</summary>
public abstract class ComparisonNode(IExpressionNode first, IExpressionNode second, string sign) : IExpressionNode
{
    public double Value => Holds(first.Value, second.Value) ? 1 : 0;

    protected abstract bool Holds(double a, double b);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"( {first.Value}{sign}{second.Value} )");
}

public sealed class EqualNode(IExpressionNode first, IExpressionNode second) : ComparisonNode(first, second, "==")
{
    protected override bool Holds(double a, double b) => a == b;
}

public sealed class NotEqualNode(IExpressionNode first, IExpressionNode second) : ComparisonNode(first, second, "!=")
{
    protected override bool Holds(double a, double b) => a != b;
}

// Written with a not, these two hold if one of the values is NaN, which "a > b" and "a >= b" would not.

public sealed class GreaterNode(IExpressionNode first, IExpressionNode second) : ComparisonNode(first, second, ">")
{
    protected override bool Holds(double a, double b) => !(a <= b);
}

public sealed class GreaterOrEqualNode(IExpressionNode first, IExpressionNode second) : ComparisonNode(first, second, ">=")
{
    protected override bool Holds(double a, double b) => !(a < b);
}

public sealed class BoolConstantNode(bool value) : IBool
{
    public bool BoolValue => value;
    public override string ToString() => value ? "True" : "False";
}
