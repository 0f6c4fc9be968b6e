namespace Engine;

/// <summary>A component whose settings decide on the layout around its object.</summary>
public abstract class LayoutComponent : Component
{
    internal override void AfterCopy() => MarkLayout();

    private protected void Write<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        MarkLayout();
    }

    private protected void MarkLayout()
    {
        if (Object?.Transform is RectTransform rect) Layout.Mark(rect);
    }
}
