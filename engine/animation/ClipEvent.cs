using System.Reflection;

namespace Engine;

/// <summary>A method that a clip calls at a moment.</summary>
sealed class ClipEvent(float at, double phase, string method)
{
    /// <summary>Frame times that are added up may miss a moment of a clip by so much.</summary>
    public const float Tolerance = 1e-5f;

    public readonly float at = at;
    public readonly double phase = phase;
    readonly Dictionary<Type, Caller?> callers = [];

    public void Raise(SceneObject thing)
    {
        var components = Lists<Component>.Take();
        components.AddRange(thing.Components);
        foreach (var component in components)
        {
            if (component.IsDestroyed) continue;
            try { CallerFor(component.GetType())?.Call(component); }
            catch (Exception e) { Log.Exception(e, component); }
        }
        Lists<Component>.Return(components);
    }

    Caller? CallerFor(Type type)
    {
        if (callers.TryGetValue(type, out var known)) return known;
        var found = type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes);
        return callers[type] = found is null ? null : Caller.Of(type, found);
    }

    /// <summary>
    /// Calls a method of one class. Reflection's own way to call compiles something for each method, in the middle of a fight.
    /// </summary>
    abstract class Caller
    {
        public static Caller Of(Type type, MethodInfo method)
        {
            var caller = (Caller)Activator.CreateInstance(typeof(Caller<>).MakeGenericType(type))!;
            caller.Bind(method);
            return caller;
        }

        protected abstract void Bind(MethodInfo method);

        public abstract void Call(Component component);
    }

    sealed class Caller<T> : Caller where T : Component
    {
        Action<T> call = null!;

        protected override void Bind(MethodInfo method) => call = method.CreateDelegate<Action<T>>();

        public override void Call(Component component) => call((T)component);
    }
}
