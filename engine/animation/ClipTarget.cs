using System.Linq.Expressions;

namespace Engine;

/// <summary>What a track of a clip moves. Clips that name the same thing have equal targets, so that layers can mix them.</summary>
/// <param name="Child">Path of the object that has the component; empty for the animated one itself.</param>
readonly record struct ClipTarget(ClipMember Member, string Child)
{
    public static ClipTarget Of<T, TValue>(Expression<Func<T, TValue>> what, string child) where T : Component =>
        child == "" && ClipMember.NameOf(what.Body) == "Object.Active"
            ? throw new ArgumentException("A clip can't switch the object that plays it")
            : new(ClipMember.Of(what), child);

    /// <summary>The component to write to; none if the object has no such child or component.</summary>
    public Component? FindBelow(SceneObject thing) => (Child == "" ? thing : thing.Child(Child)) is { } holder ? Member.Find(holder) : null;

    public ClipValue Read(Component from) => Member.Read(from);

    public void Write(Component to, ClipValue value) => Member.Write(to, value);
}
