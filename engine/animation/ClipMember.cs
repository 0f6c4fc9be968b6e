using System.Collections.Concurrent;
using System.Linq.Expressions;

namespace Engine;

/// <summary>What a clip writes: a number, 0 or 1 for a switch, or a picture.</summary>
readonly record struct ClipValue(float Number, Sprite? Sprite = null);

/// <summary>A field or property of a component, or a part of one, that clips move.</summary>
/// <remarks>The code that reads and writes it is compiled when it is first needed, or ahead, after <see cref="Rehearse"/>.</remarks>
sealed class ClipMember
{
    static readonly ConcurrentDictionary<(Type, string Name), ClipMember> known = [];
    static volatile bool compilesAhead;

    readonly ParameterExpression component = Expression.Parameter(typeof(Component));
    readonly Expression place;

    ClipMember(Expression place, ParameterExpression owner, Func<SceneObject, Component?> find)
    {
        this.place = new Exchange(owner, Expression.Convert(component, owner.Type)).Visit(place);
        Find = find;
        if (compilesAhead) Workers.Run(Compile);
    }

    /// <summary>Finds the component on an object.</summary>
    public Func<SceneObject, Component?> Find { get; }

    public Func<Component, ClipValue> Read => field ??= CompileRead();

    public Action<Component, ClipValue> Write => field ??= CompileWrite();

    public static ClipMember Of<T, TValue>(Expression<Func<T, TValue>> what) where T : Component =>
        known.GetOrAdd((typeof(T), NameOf(what.Body)), _ => new(what.Body, what.Parameters[0], static o => o.Get<T>()));

    /// <summary>"LocalPosition.Y" for <c>t => t.LocalPosition.Y</c>.</summary>
    public static string NameOf(Expression place) => place switch
    {
        MemberExpression { Expression: ParameterExpression } own => own.Member.Name,
        MemberExpression { Expression: { } owner } part => NameOf(owner) + "." + part.Member.Name,
        _ => throw new ArgumentException($"{place} is no field or property"),
    };

    /// <summary>Compiles the code for all members that clips have named, and from now on for each new one beside the main thread.</summary>
    public static void Rehearse()
    {
        compilesAhead = true;
        foreach (var member in known.Values) member.Compile();
    }

    void Compile() => _ = (Read, Write);

    Func<Component, ClipValue> CompileRead()
    {
        Expression number = Expression.Constant(0f), sprite = Expression.Constant(null, typeof(Sprite));
        if (place.Type == typeof(Sprite)) sprite = place;
        else if (place.Type == typeof(bool)) number = Expression.Condition(place, Expression.Constant(1f), number);
        else number = place;
        var constructor = typeof(ClipValue).GetConstructor([typeof(float), typeof(Sprite)])!;
        return Expression.Lambda<Func<Component, ClipValue>>(Expression.New(constructor, number, sprite), component).Compile();
    }

    Action<Component, ClipValue> CompileWrite()
    {
        var value = Expression.Parameter(typeof(ClipValue));
        Expression written = Expression.Property(value, place.Type == typeof(Sprite) ? nameof(ClipValue.Sprite) : nameof(ClipValue.Number));
        if (place.Type == typeof(bool)) written = Expression.GreaterThanOrEqual(written, Expression.Constant(0.5f));
        return Expression.Lambda<Action<Component, ClipValue>>(Assign(place, written), component, value).Compile();
    }

    /// <summary>To write a part of a value, such as the y of a position, the whole is read, changed and written back.</summary>
    static Expression Assign(Expression place, Expression value)
    {
        if (place is not MemberExpression { Expression: { Type.IsValueType: true } whole } part) return Expression.Assign(place, value);
        if (whole.Type == typeof(Colour)) return Assign(whole, ChangedColour(whole, part.Member.Name, value));
        var copy = Expression.Variable(whole.Type);
        return Expression.Block([copy],
            Expression.Assign(copy, whole),
            Expression.Assign(Expression.MakeMemberAccess(copy, part.Member), value),
            Assign(whole, copy));
    }

    static NewExpression ChangedColour(Expression colour, string channel, Expression value)
    {
        string[] channels = [nameof(Colour.R), nameof(Colour.G), nameof(Colour.B), nameof(Colour.A)];
        return Expression.New(typeof(Colour).GetConstructors()[0],
            channels.Select(c => c == channel ? value : Expression.Field(colour, c)));
    }

    /// <summary>Puts another expression in the place of a lambda's parameter.</summary>
    sealed class Exchange(ParameterExpression from, Expression to) : ExpressionVisitor
    {
        protected override Expression VisitParameter(ParameterExpression node) => node == from ? to : node;
    }
}
