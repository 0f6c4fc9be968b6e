using System.Reflection;

namespace InspectorExpressions;

/// <summary>
/// Marks the one method of a formula type whose parameters name what its formulas may use, and in which order values come.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EvaluatorAttribute : Attribute;

/// <summary>What the evaluator of a formula type declares. Read once a type.</summary>
sealed class EvaluatorParameters
{
    public readonly List<string> names = [];

    /// <summary>Warnings about parameters whose type is no number.</summary>
    public readonly List<string> warnings = [];

    public readonly bool isValid;

    public EvaluatorParameters(Type type, string kind)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var evaluators = type.GetMethods(any).Where(m => m.IsDefined(typeof(EvaluatorAttribute))).ToArray();
        if (evaluators.Length != 1)
        {
            Log.Error(evaluators.Length == 0
                ? $"{kind}Evaluator method for type {type.FullName} not found"
                : $"Found more than one {kind}Evaluator method for type {type.FullName}");
            return;
        }
        foreach (var parameter in evaluators[0].GetParameters())
        {
            if (parameter.ParameterType != typeof(int) && parameter.ParameterType != typeof(double)
                && parameter.ParameterType != typeof(float))
                warnings.Add(parameter.Name!);
            names.Add(parameter.Name!);
        }
        isValid = true;
    }
}
