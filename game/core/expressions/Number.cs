using System.Globalization;

namespace InspectorExpressions;

/// <summary>A number in a formula.</summary>
public class Number(double value = 0) : IExpressionNode
{
    public double Value { get; set; } = value;

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A named number that is set before each evaluation. All places that name it share it.</summary>
public sealed class Parameter(string name) : Number, IBool
{
    public string name { get; } = name;

    public bool BoolValue
    {
        get
        {
            if (Value is 0 or 1) return Value == 1;
            Log.Warning($"Parameter {name} has value {base.ToString()} but is being parsed as a bool");
            return Value > 0.5;
        }
    }

    public override string ToString() => $"{name}[{base.ToString()}]";
}
