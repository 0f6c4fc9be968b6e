namespace Varnhold.Skerrywar;

/// <summary>Lets a list fade into the paper that it lies on wherever it goes on, so that no row is cut off sharply.</summary>
public sealed class ScrollFade : Component
{
    /// <summary>Units over which the list fades.</summary>
    const float reach = 72;

    ScrollView view = null!;
    Shade before = null!, after = null!;

    /// <summary>Paper that gets thinner towards the list.</summary>
    sealed class Shade : Graphic
    {
        /// <summary>Whether it gets thinner upwards or downwards, not sideways, and whether it is thick at the lower or left edge.</summary>
        public bool isUpright, isAtStart;

        protected override void Fill(Mesh mesh)
        {
            var first = mesh.VertexCount;
            base.Fill(mesh);
            var middle = RectTransform.Rect.Centre;
            foreach (ref var corner in mesh.Vertices[first..])
            {
                var isBehind = isUpright ? corner.Position.Y < middle.Y : corner.Position.X < middle.X;
                if (isBehind != isAtStart) corner.Colour = Colour.WithAlpha(0);
            }
        }
    }

    /// <summary>To be hung into the list's window, behind its rows.</summary>
    /// <param name="place">What is covered. Without one it is the whole window.</param>
    public static SceneObject Build(ScrollView view, RectTransform? place = null)
    {
        var fade = new ScrollFade
        {
            view = view, before = new() { isUpright = view.Vertical, isAtStart = true }, after = new() { isUpright = view.Vertical },
        };
        return new("Fade", place ?? new RectTransform().Fill()) { fade, At(fade.before, Vector2.Zero), At(fade.after, Vector2.One) };

        SceneObject At(Shade shade, Vector2 end)
        {
            (shade.Colour, shade.CatchesPointer) = (UI.Palette.paper, false);
            var across = view.Vertical ? Vector2.UnitX : Vector2.UnitY;
            var along = Vector2.One - across;
            return new("Edge", new RectTransform
            {
                AnchorMin = end * along, AnchorMax = end * along + across, Pivot = end * along + across / 2, SizeDelta = reach * along,
            }) { shade };
        }
    }

    protected override void OnLateUpdate()
    {
        var axis = view.Vertical ? 1 : 0;
        var hidden = view.Content is { } content ? Math.Max(0, (content.Size - ((RectTransform)view.Transform).Size)[axis]) : 0;
        var position = hidden > 0 ? view.NormalisedPosition[axis] : 0;
        before.RendererColour = Colour.White.WithAlpha(Math.Clamp(position * hidden / reach, 0, 1));
        after.RendererColour = Colour.White.WithAlpha(Math.Clamp((1 - position) * hidden / reach, 0, 1));
    }
}
