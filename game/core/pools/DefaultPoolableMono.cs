namespace Qel.Pools;

/// <summary>An element whose object is on while somebody uses it.</summary>
public class DefaultPoolableMono : Component, IPoolable
{
    public virtual void OnRemoved() => Object.Active = true;

    public virtual void OnReturned() => Object.Active = false;
}
