namespace Engine;

/// <summary>Something to draw with. Plain memory, shared by all who use it; the device takes over what changed when it draws.</summary>
public abstract class Resource : IShared
{
    public string Name { get; set; } = "";

    /// <summary>Grows with every change, so that the device sees what is new.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>To be called after writing into the memory of the resource.</summary>
    public virtual void Changed() => Version++;

    public override string ToString() => $"{GetType().Name} {Name}";
}
