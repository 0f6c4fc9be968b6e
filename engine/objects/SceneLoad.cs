namespace Engine;

/// <summary>A scene on its way. The tree is built in one go as soon as <see cref="ActivationAllowed"/> is set.</summary>
public sealed class SceneLoad : IWait
{
    internal readonly Func<IEnumerable<SceneObject>> build;
    internal readonly bool alone;
    internal readonly int askedInFrame = Time.Frame;

    internal SceneLoad(Scene scene, Func<IEnumerable<SceneObject>> build, bool alone)
    {
        Scene = scene;
        this.build = build;
        this.alone = alone;
    }

    public Scene Scene { get; }

    public bool ActivationAllowed { get; set; } = true;

    /// <summary>0, then 0.9 from the next frame on, and 1 when the scene stands.</summary>
    public float Progress => Done ? 1 : Time.Frame > askedInFrame ? 0.9f : 0;

    public bool Done { get; internal set; }
}
