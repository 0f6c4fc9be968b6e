namespace Varnhold.Skerrywar;

/// <summary>Lets a scene wire what happens when its object is made, when it starts, and in each frame.</summary>
public sealed class MonoEvents : Component
{
    public BoundEvent onCreated = new(), onStarted = new(), onFrame = new();

    protected override void OnCreate() => onCreated.Invoke();

    protected override void OnStart() => onStarted.Invoke();

    protected override void OnUpdate() => onFrame.Invoke();
}
