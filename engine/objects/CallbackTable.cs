/*
 * Reflects over a component type once and caches, as bits, which callbacks it overrides.
 * Components take their table from Of in the constructor, and Has is asked before a callback is
 * scheduled or called.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

[Flags]
enum Callback
{
    Create = 1 << 0,
    Enable = 1 << 1,
    Start = 1 << 2,
    PhysicsStep = 1 << 3,
    Update = 1 << 4,
    LateUpdate = 1 << 5,
    Disable = 1 << 6,
    Destroy = 1 << 7,
    RectChanged = 1 << 8,
    ParentChanged = 1 << 9,
    Quit = 1 << 10,
}

/// <summary>Which callbacks a component type overrides, and its place in the order of a phase.</summary>
sealed class CallbackTable
{
    static readonly ConcurrentDictionary<Type, CallbackTable> tables = new();

    readonly Callback overridden;
    public readonly int order;

    CallbackTable(Type type)
    {
        foreach (var callback in Enum.GetValues<Callback>())
        {
            // Each enum name needs a matching method on Component: Update looks up OnUpdate. The
            // most derived version is found, so another declaring type means an override.
            var method = type.GetMethod("On" + callback, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!;
            if (method.DeclaringType != typeof(Component)) overridden |= callback;
        }
        order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
    }

    public static CallbackTable Of(Type type) => tables.GetOrAdd(type, static t => new CallbackTable(t));

    public bool Has(Callback callback) => (overridden & callback) != 0;
}
