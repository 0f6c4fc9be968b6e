namespace SpriteComposing;

/// <summary>
/// Makes one sprite of all that hangs below it. The sprite is drawn when somebody asks for it, and again only after <see cref="SetDirty"/>.
/// </summary>
public sealed class ComposedSprite : Component
{
    const int usualTarget = 512;
    const float depth = 10;

    static readonly DrawList list = new();
    static readonly Dictionary<Shader, Material> blitMaterials = [];

    /// <summary>
    /// The texture that sprites are drawn into, and a second one for the passes after that. All share them, and they only grow.
    /// </summary>
    static RenderTexture? target, scratch;

    /// <summary>Size of the sprite, in pixels.</summary>
    public Vector2 size = new(128);

    public Vector2 pivot = new(0.5f);

    /// <summary>The border that a nine-slice doesn't stretch.</summary>
    public Border border;

    public float pixelsPerUnit = 100;

    /// <summary>Pixels that are kept clear around the sprite.</summary>
    public int margin = 2;

    /// <summary>The picture begins on the sheet at a multiple of this.</summary>
    public int alignment = 1;

    /// <summary>Shaders for passes over the finished picture.</summary>
    public List<Shader> blitShaders = [];

    SpriteComposer? composer;

    /// <summary>The cell on the composer's sheet. Within its margin lies the sprite.</summary>
    SheetSlot slot;
    Rect spriteRect;
    Sprite? current;
    bool isDirty;

    public Sprite sprite
    {
        get
        {
            if (current is null || isDirty) Compose();
            return current!;
        }
    }

    /// <summary>The area that the sprite shows, in pixels from the object's own place.</summary>
    public Rect localRect
    {
        get => new(-pivot * size, size);
        set
        {
            var (min, max) = (new Vector2(MathF.Floor(value.X), MathF.Floor(value.Y)),
                new Vector2(MathF.Ceiling(value.Max.X), MathF.Ceiling(value.Max.Y)));
            size = max - min;
            pivot = new(min.X == max.X ? 0 : -min.X / size.X, min.Y == max.Y ? 0 : -min.Y / size.Y);
        }
    }

    /// <summary>Lets the sprite be drawn anew when somebody next asks for it.</summary>
    public void SetDirty() => isDirty = true;

    /// <summary>Makes the shared textures, large enough for the usual pictures.</summary>
    public static void CreateTargets(int width = usualTarget, int height = usualTarget)
    {
        target?.Release();
        scratch?.Release();
        target = new(width, height) { Name = "Composition" };
        scratch = new(width, height) { Name = "Composition, next pass" };
    }

    /// <summary>Draws an object and all below it: children come before their parent, and siblings in their order.</summary>
    public static void DrawTree(SceneObject root, DrawList list, Matrix4x4 placement)
    {
        for (var i = 0; i < root.Children.Count; i++)
            if (root.Children[i].Active) DrawTree(root.Children[i], list, placement);
        if (root.Get<SpriteRenderer>() is not null) root.GetOrAdd<SpriteRenderProxy>();
        root.Get<ISpritePart>()?.Draw(list, placement);
    }

    void Compose()
    {
        TakeCell();
        FitTargets();

        // The middle of the target shows the middle of the sprite's cell.
        var middle = localRect.Centre + slot.rect.Centre - spriteRect.Centre;
        var (from, to) = ((middle - target!.Size / 2) / pixelsPerUnit, (middle + target.Size / 2) / pixelsPerUnit);
        list.Reset();
        var window = Matrix4x4.CreateOrthographicOffCenterLeftHanded(from.X, to.X, from.Y, to.Y, -depth, depth);
        list.SetTarget(target).Clear(Colour.Clear).SetProjection(Transform.InverseMatrix, window);
        DrawTree(Object, list, Matrix4x4.Identity);
        foreach (var shader in blitShaders)
        {
            if (!blitMaterials.TryGetValue(shader, out var pass)) blitMaterials[shader] = pass = new(shader);
            list.Copy(target!, scratch, pass);
            (target, scratch) = (scratch, target);
        }
        list.Execute();
        list.Reset();

        composer!.Store(slot.rect, target!);
        current ??= new(composer.texture!, spriteRect, pivot, pixelsPerUnit, border) { Name = Name };
        isDirty = false;
    }

    void TakeCell()
    {
        var request = new CellRequest((int)size.X, (int)size.Y, margin, alignment);
        if (composer.IsAlive() && slot.width > 0)
        {
            if (spriteRect.Size.Equals(new(request.width, request.height)) && (current is null || current.Border == border)) return;
            slot.sheet.Release(slot.rect);
            (slot, current) = (default, null);   // if the drawing fails, the old cell must not be released again
        }
        composer = composer.Alive() ?? GetAbove<SpriteComposer>() ?? Object.Root.GetBelow<SpriteComposer>(inactive: true)
            ?? Object.Add<SpriteComposer>();
        slot = composer.Reserve(request);
        spriteRect = request.ContentRect(slot.min);
    }

    void FitTargets()
    {
        if (target is null) CreateTargets();
        int width = PowerAbove(slot.width), height = PowerAbove(slot.height);
        if (target!.Width < width || target.Height < height) CreateTargets(Math.Max(width, target.Width), Math.Max(height, target.Height));

        static int PowerAbove(float length) => (int)BitOperations.RoundUpToPowerOf2((uint)length);
    }

    protected override void OnDestroy()
    {
        if (slot.width > 0) slot.sheet.Release(slot.rect);
        (current, slot) = (null, default);
    }
}
