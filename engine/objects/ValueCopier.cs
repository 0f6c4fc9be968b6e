using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Decides, type by type, how a value gets into a copy.</summary>
static class ValueCopier
{
    static readonly ConcurrentDictionary<Type, bool> plain = new();

    /// <summary>The expression for the copy of a value; the value itself where a plain assignment does.</summary>
    public static Expression Copy(Expression value)
    {
        var type = value.Type;
        return IsPlain(type) ? value : Expression.Invoke(Expression.Constant(Make(type)), value);
    }

    /// <summary>Whether nothing in a value of this type could refer to a part of the copied tree.</summary>
    static bool IsPlain(Type type)
    {
        if (plain.TryGetValue(type, out var known)) return known;
        bool result;
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type == typeof(string) || type == typeof(Type) || type == typeof(decimal))
            result = true;
        else if (typeof(IShared).IsAssignableFrom(type)) result = true;
        else if (type.IsValueType) result = FieldsOf(type).All(f => IsPlain(f.FieldType));
        else result = false;
        plain[type] = result;
        return result;
    }

    static FieldInfo[] FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    static Delegate Make(Type type)
    {
        if (IsPlain(type)) return Generic(nameof(Same), type);
        if (typeof(Component).IsAssignableFrom(type) || type == typeof(SceneObject)) return Generic(nameof(Reference), type);
        if (type.IsInterface && !type.IsGenericType) return Generic(nameof(Reference), type);
        if (typeof(IClonedValue).IsAssignableFrom(type)) return Generic(nameof(Own), type);
        if (type.IsArray) return Generic(nameof(Array), type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Generic(nameof(List), type.GetGenericArguments()[0]);
        if (type.IsValueType) return Generic(nameof(Record), type);
        if (type.IsDefined(typeof(ByValueAttribute))) return Generic(nameof(Instance), type);
        throw new NotSupportedException($"{type.Name} has no rule for being copied with its object.");
    }

    /// <summary>
    /// Makes a method of this class for one type. Its rules are settled now, so that mistakes show when the copier is made.
    /// </summary>
    static Delegate Generic(string method, Type type)
    {
        var made = typeof(ValueCopier).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(type);
        return made.GetParameters().Length == 0
            ? (Delegate)made.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null)!
            : made.CreateDelegate(typeof(Func<,>).MakeGenericType(made.ReturnType, made.ReturnType));
    }

    static T Same<T>(T value) => value;

    static T Reference<T>(T value) where T : class => value switch
    {
        null => null!,
        Component or SceneObject => TreeCloner.CopyOf(value),
        IShared => value,
        _ => throw new NotSupportedException($"{value.GetType().Name} is neither part of a scene nor shared and can't be copied."),
    };

    static T Own<T>(T value) where T : class, IClonedValue => value is null ? null! : (T)value.CloneValue();

    static Func<T[], T[]> Array<T>()
    {
        var element = (Func<T, T>)Make(typeof(T));
        return value => value is null ? null! : System.Array.ConvertAll(value, e => element(e));
    }

    static Func<List<T>, List<T>> List<T>()
    {
        var element = (Func<T, T>)Make(typeof(T));
        return value => value is null ? null! : value.ConvertAll(e => element(e));
    }

    /// <summary>Copies a record as it is, then puts copies in place of the things that its fields refer to.</summary>
    static Func<T, T> Record<T>() where T : struct
    {
        var fields = FieldsOf(typeof(T)).Where(f => !IsPlain(f.FieldType) && !typeof(Delegate).IsAssignableFrom(f.FieldType))
            .Select(f => (f, Make(f.FieldType))).ToArray();
        return value =>
        {
            object box = value;
            foreach (var (field, copy) in fields) field.SetValue(box, copy.DynamicInvoke(field.GetValue(box)));
            return (T)box;
        };
    }

    static Func<T, T> Instance<T>() where T : class
    {
        Action<object, object>? copyFields = null;   // made at first use: such a class may hold others of its own type
        return value =>
        {
            if (value is null) return null!;
            copyFields ??= FieldCopier.Compile(value.GetType(), typeof(object));
            var copy = (T)Activator.CreateInstance(value.GetType(), nonPublic: true)!;
            copyFields(value, copy);
            return copy;
        };
    }
}
