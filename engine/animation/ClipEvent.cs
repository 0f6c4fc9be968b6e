using System.Reflection;

namespace Engine;

/// <summary>A method that a clip calls at a moment.</summary>
sealed class ClipEvent(float at, double phase, string method)
{
    /// <summary>Frame times that are added up may miss a moment of a clip by so much.</summary>
    public const float Tolerance = 1e-5f;

    public readonly float at = at;
    public readonly double phase = phase;
    readonly Dictionary<Type, MethodInvoker?> invokers = [];

    public void Raise(SceneObject thing)
    {
        var components = Lists<Component>.Take();
        components.AddRange(thing.Components);
        foreach (var component in components)
        {
            if (component.IsDestroyed || InvokerFor(component.GetType()) is not { } invoker) continue;
            try { invoker.Invoke(component); }
            catch (Exception e) { Log.Exception(e, component); }
        }
        Lists<Component>.Return(components);
    }

    MethodInvoker? InvokerFor(Type type)
    {
        if (invokers.TryGetValue(type, out var known)) return known;
        var found = type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes);
        return invokers[type] = found is null ? null : MethodInvoker.Create(found);
    }
}
