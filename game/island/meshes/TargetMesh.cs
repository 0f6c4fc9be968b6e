namespace Varnhold.Skerrywar;

/// <summary>
/// Marks a place or an area that can be chosen. It fades in and out, glows below the pointer, and flashes when it is picked.
/// </summary>
/// <remarks>Components below it show the mesh in their own way.</remarks>
public class TargetMesh : Component, IPoolable
{
    public interface IMeshComponent
    {
        void Init(TargetMesh owner);

        void SetMesh(Mesh? mesh);
    }

    static readonly LerpTowards fadeInAnim = new(5, 5), fadeOutAnim = new(7, 3), flashAnim = new(2, 0.05f), hoverAnim = new(8, 4);

    /// <summary>Whether the mark goes back to its pool once it has faded out.</summary>
    public bool autoReturnToPool = true;

    /// <summary>Told with true when the mark begins to show, and with false when it has faded out.</summary>
    public event Action<bool>? onVisibilityChanged;

    readonly AgentStateRoot stateRoot = new(4);
    readonly WeakRef<Mesh> meshRef = new();
    AgentState visibleState = null!, hoverState = null!;
    FloatTargetAnimator alphaAnim = null!, flashValueAnim = null!;
    List<IMeshComponent> meshComponents = [];
    ElementPool<TargetMesh>? pool;

    /// <summary>How far the mark has faded in, and how far it glows, 0 to 1.</summary>
    public float alpha { get; private set; }
    public float hover { get; private set; }

    /// <summary>How bright the mark is: 2 for a moment when it is picked, then 1.</summary>
    public float flash { get; private set; }

    public Mesh? mesh => meshRef.Target;

    public virtual void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        this.pool = pool as ElementPool<TargetMesh>;
        Init();
    }

    /// <summary>Gets the mark ready. Called once, before anything else.</summary>
    protected virtual void Init()
    {
        var root = stateRoot.rootState;
        alphaAnim = new(() => alpha, value => alpha = value, root, fadeInAnim);
        var hoverValueAnim = new FloatTargetAnimator(() => hover, value => hover = value, root, hoverAnim);
        flashValueAnim = new(() => flash, value => flash = value, root, flashAnim);
        visibleState = new("Visible", root);
        visibleState.onEnter += Show;
        visibleState.onExit += () => alphaAnim.SetTarget(0, onDone: Hide, funcs: fadeOutAnim);
        hoverState = new("hover", root);
        hoverState.onActiveChanged += value => hoverValueAnim.Target = value ? 1 : 0;
        meshComponents = AllBelow<IMeshComponent>(inactive: true);
        foreach (var component in meshComponents) component.Init(this);
    }

    void Show()
    {
        Object.Active = true;
        alphaAnim.SetTarget(1, funcs: fadeInAnim);
        onVisibilityChanged?.Invoke(true);
    }

    void Hide()
    {
        onVisibilityChanged?.Invoke(false);
        Object.Active = false;
        if (autoReturnToPool) ReturnToPool();
    }

    protected virtual void ReturnToPool() => pool?.Return(this);

    public void SetVisible(bool value) => visibleState.SetActive(value);

    public void SetHover(bool value) => hoverState.SetActive(value);

    public void FlashOn() => Flash(from: 2, to: 1);

    public void FlashOff() => Flash(from: 1, to: 0);

    void Flash(float from, float to)
    {
        if (!visibleState.isActive) return;
        flash = from;
        flashValueAnim.Target = to;
    }

    /// <summary>Says which mesh to show, and where. Without a mesh the mark is off.</summary>
    public void SetTarget(Mesh? mesh, Transform? place)
    {
        meshRef.Target = mesh;
        if (place is not null) Transform.CopyPlacement(place);
        foreach (var component in meshComponents) component.SetMesh(mesh);
        if (mesh is null) Object.Active = false;
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();

    public void OnRemoved() { }

    public void OnReturned()
    {
        SetVisible(false);
        SetHover(false);
        SetTarget(null, null);
        flashValueAnim.Jump(0);   // or the mark would still flash at its next place
        alpha = hover = 0;
    }
}
