/*
 * Builds and compiles a delegate that assigns a class's authored fields from one object to
 * another. Compile walks from the class up to the stopping base, IsAuthored picks the fields, and
 * ValueCopier supplies the expression for each value. Values go straight into the fields, so no
 * property setter runs.
 */
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Writes the code that copies the fields of one class.</summary>
static class FieldCopier
{
    const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <param name="stopAt">The base class whose fields are not copied any more.</param>
    public static Action<object, object> Compile(Type type, Type stopAt)
    {
        var source = Expression.Parameter(typeof(object));
        var target = Expression.Parameter(typeof(object));
        var body = new List<Expression> { Expression.Empty() };
        // Private fields of a base class don't show up on the derived type, so each level is asked
        // for its own.
        for (var level = type; level is not null && level != stopAt; level = level.BaseType)
        {
            foreach (var field in level.GetFields(own).Where(IsAuthored))
            {
                // The target keeps its own delegates, even in a field marked [Cloned].
                if (typeof(Delegate).IsAssignableFrom(field.FieldType)) continue;
                var read = Expression.Field(Expression.Convert(source, level), field);
                Expression value;
                try { value = ValueCopier.Copy(read); }
                catch (NotSupportedException e)
                {
                    throw new NotSupportedException(
                    $"{type.Name}.{NameOf(field)}: {e.Message} Make it private, or mark it [NotCloned] or its class [ByValue].");
                }
                body.Add(Expression.Assign(Expression.Field(Expression.Convert(target, level), field), value));
            }
        }
        return Expression.Lambda<Action<object, object>>(Expression.Block(body), source, target).Compile();
    }

    static bool IsAuthored(FieldInfo field)
    {
        // The mark is tested first, so it wins over the tests below that would turn a private
        // field away.
        if (field.IsDefined(typeof(ClonedAttribute))) return true;
        if (field.IsInitOnly || field.IsDefined(typeof(NotClonedAttribute))) return false;
        if (field.IsPublic) return true;
        // An auto-property keeps its value in a field named after it.
        return field.Name.StartsWith('<') && field.DeclaringType!.GetProperty(NameOf(field), own) is { } property
            && property.GetMethod is { IsPublic: true } && property.SetMethod is { IsPublic: true }
            && !property.IsDefined(typeof(NotClonedAttribute));
    }

    /// <summary>
    /// The field "&lt;Speed&gt;k__BackingField" gives "Speed"; other names stay as they are.
    /// </summary>
    static string NameOf(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
}
