using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Makes components of one type and copies their authored fields. Compiled once a type.</summary>
/// <remarks>
/// Copied are public fields and public auto-properties that anybody may write, of these types: numbers, texts, enums
/// and value records; scene objects and components, also known by an interface; shared things; <see cref="BoundEvent"/>s;
/// classes marked <see cref="ByValueAttribute"/>; arrays and lists of all these. Delegates and everything private or
/// read-only stay as the constructor made them. Any other type of public field is an error here, not in play.
/// </remarks>
sealed class ComponentCopier
{
    static readonly ConcurrentDictionary<Type, ComponentCopier> copiers = new();

    readonly Func<Component> create;
    readonly Action<object, object> copyFields;

    ComponentCopier(Type type)
    {
        create = type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic,
            Type.EmptyTypes) is { } constructor
            ? Expression.Lambda<Func<Component>>(Expression.New(constructor)).Compile()
            : () => throw new InvalidOperationException($"{type.Name} needs a constructor without arguments to be copied");
        copyFields = FieldCopier.Compile(type, typeof(Component));
    }

    public static ComponentCopier Of(Type type) => copiers.GetOrAdd(type, static t => new ComponentCopier(t));

    public Component Create() => create();

    public void CopyFields(Component source, Component target)
    {
        copyFields(source, target);
        target.AfterCopy();
    }
}
