namespace Engine;

/// <summary>What something asks of the layout group above it, along one axis. A number below zero asks for nothing.</summary>
/// <param name="Min">The length that it never gets less than.</param>
/// <param name="Preferred">The length that it gets while there is room.</param>
/// <param name="Flexible">Its share of the room that is left over.</param>
public readonly record struct LayoutWish(float Min = -1, float Preferred = -1, float Flexible = -1)
{
    public static LayoutWish None => new(-1);

    /// <summary>The larger of both in everything.</summary>
    public LayoutWish Or(LayoutWish other) =>
        new(Math.Max(Min, other.Min), Math.Max(Preferred, other.Preferred), Math.Max(Flexible, other.Flexible));
}

/// <summary>A component that knows how large its rectangle should be: a text, a picture, a group of others.</summary>
public interface ILayoutElement
{
    /// <param name="axis">0 across, asked first; 1 up, asked when the width is settled, so that a text can count its lines.</param>
    LayoutWish Wish(int axis);
}
