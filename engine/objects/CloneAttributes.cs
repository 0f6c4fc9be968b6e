namespace Engine;

/// <summary>A public field that a copy does not take over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotClonedAttribute : Attribute;

/// <summary>A private field that a copy does take over: the store behind a property with a setter of its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ClonedAttribute : Attribute;

/// <summary>
/// A plain class whose instances belong to their holder: each copy of the holder gets a new one, filled by the same rules.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ByValueAttribute : Attribute;

/// <summary>Something that all copies of an object go on sharing: data assets, pictures, meshes, curves.</summary>
public interface IShared;

/// <summary>A value that knows how to copy itself along with the object that holds it.</summary>
interface IClonedValue
{
    object CloneValue();
}
