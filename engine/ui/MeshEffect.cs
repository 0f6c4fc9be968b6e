namespace Engine;

/// <summary>Changes what a graphic on the same object has filled in. Several act in the order of the components.</summary>
public interface IMeshEffect
{
    /// <summary>Changes the mesh. Also called while the component is disabled.</summary>
    void Modify(Mesh mesh);
}

/// <summary>A mesh effect that can be switched off, and marks its graphic when it is.</summary>
public abstract class MeshEffect : Component, IMeshEffect
{
    /// <summary>The graphic that the effect acts on.</summary>
    public Graphic? Graphic => Get<Graphic>();

    /// <summary>To be called when a setting changed.</summary>
    protected void MarkVerticesDirty()
    {
        if (Object is not null) Graphic?.MarkVerticesDirty();
    }

    protected abstract void Modify(Mesh mesh);

    void IMeshEffect.Modify(Mesh mesh)
    {
        if (IsRunning) Modify(mesh);
    }

    private protected override void OnEntered() => MarkVerticesDirty();

    private protected override void OnLeft() => MarkVerticesDirty();

    internal override void AfterCopy() => MarkVerticesDirty();
}
