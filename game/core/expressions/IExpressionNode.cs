namespace InspectorExpressions;

/// <summary>A part of a formula that has a value. Truth is 1 and 0.</summary>
public interface IExpressionNode
{
    /// <summary>The value, worked out anew at each reading.</summary>
    double Value { get; }
}

/// <summary>Something that is true or false.</summary>
public interface IBool
{
    bool BoolValue { get; }
}
