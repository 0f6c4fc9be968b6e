namespace Engine;

/// <summary>Calls the component earlier (negative) or later than the others in every phase of a frame.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order => order;
}
