namespace InspectorExpressions;

public sealed class SumNode(IExpressionNode[] items) : IExpressionNode
{
    public double Value
    {
        get
        {
            double sum = 0;
            foreach (var item in items) sum += item.Value;
            return sum;
        }
    }

    public override string ToString() => $"( {string.Join<IExpressionNode>(" + ", items)} )";
}

public sealed class ProductNode(IExpressionNode[] items) : IExpressionNode
{
    public double Value
    {
        get
        {
            double product = 1;
            foreach (var item in items) product *= item.Value;
            return product;
        }
    }

    public override string ToString() => $"( {string.Join<IExpressionNode>(" * ", items)} )";
}

public sealed class NegateNode(IExpressionNode operand) : IExpressionNode
{
    public double Value => -operand.Value;
    public override string ToString() => $"( -{operand} )";
}

public sealed class ReciprocalNode(IExpressionNode operand) : IExpressionNode
{
    public double Value => 1 / operand.Value;
    public override string ToString() => $"( 1/{operand} )";
}

/// <summary>The remainder with the sign of the first.</summary>
public sealed class ModuloNode(IExpressionNode first, IExpressionNode second) : IExpressionNode
{
    public double Value => first.Value % second.Value;
    public override string ToString() => $"( {first} % {second} )";
}

public sealed class PowerNode(IExpressionNode number, IExpressionNode exponent) : IExpressionNode
{
    public double Value => Math.Pow(number.Value, exponent.Value);
    public override string ToString() => $"( {number}^{exponent} )";
}

/// <summary>A dice throw: <c>count</c> numbers from 1 to <c>sides</c>, added up.</summary>
public sealed class DiceRollNode(IExpressionNode count, IExpressionNode sides) : IExpressionNode
{
    static readonly Random dice = new();

    public double Value => Roll(dice, count.Value, (int)sides.Value, 1);

    public override string ToString() => $"( {count}@{sides} )";

    internal static double Roll(Random dice, double count, int sides, int lowest)
    {
        double sum = 0;
        for (var made = 0; count > made; made++) sum += dice.Next(lowest, sides + lowest);
        return sum;
    }
}

/// <summary>Like <see cref="DiceRollNode"/>, with numbers from 0 to <c>sides</c> − 1.</summary>
public sealed class ZeroBasedRollNode(IExpressionNode count, IExpressionNode sides) : IExpressionNode
{
    static readonly Random dice = new();

    public double Value => DiceRollNode.Roll(dice, count.Value, (int)sides.Value, 0);

    public override string ToString() => $"( {count}#{sides} )";
}
