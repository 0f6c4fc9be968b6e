namespace Varnhold.Skerrywar.UI;

/// <summary>Something drawn over or below other things for a while. It fades in, and returns to its pool once it has faded out.</summary>
public sealed class PoolableListGraphic : Component, IPoolable
{
    readonly Dictionary<Material, VertexListGraphic> graphicsByMaterial = [];
    ElementPool<PoolableListGraphic>? pool;

    /// <summary>Whether it comes or goes.</summary>
    public bool fadeIn { get; private set; } = true;

    public static PoolableListGraphic CreatePoolableListGraphic(SceneObject parent)
    {
        var made = new PoolableListGraphic();
        parent.Add(new SceneObject("PoolableListGraphic", new RectTransform()) { new CanvasGroup { Alpha = 0 }, made });
        return made;
    }

    /// <summary>The part of the drawing that is made with a material.</summary>
    public VertexListGraphic Graphic(Material material)
    {
        if (graphicsByMaterial.TryGetValue(material, out var known)) return known;
        var graphic = graphicsByMaterial[material] = new() { Material = material, CatchesPointer = false };
        Object.Add(new SceneObject(material.Name, new RectTransform()) { graphic });
        return graphic;
    }

    public void SetFadeIn(bool value)
    {
        if (value == fadeIn) return;
        fadeIn = value;
        Enabled = true;
    }

    protected override void OnUpdate()
    {
        const float pace = 20, fastest = 0.3f, near = 0.01f;
        var (group, target) = (Get<CanvasGroup>()!, fadeIn ? 1f : 0);
        group.Alpha = Maths.Lerp(group.Alpha, target, Math.Min(pace * Time.RealDelta, fastest));
        if (Math.Abs(group.Alpha - target) > near) return;
        group.Alpha = target;
        if (fadeIn) Enabled = false;
        else pool!.Return(this);
    }

    void IPoolable.SetPool<T>(ElementPool<T> pool) => this.pool = pool as ElementPool<PoolableListGraphic>;

    public void OnRemoved() => Object.Active = true;

    public void OnReturned() => Object.Active = false;
}
