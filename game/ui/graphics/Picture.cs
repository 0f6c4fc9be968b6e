namespace Varnhold.Skerrywar.UI;

/// <summary>
/// An image that lets the pointer through, and is not mirrored in languages that are read from the right. One that points along the text,
/// such as an arrow, is a plain <see cref="Image"/>.
/// </summary>
public sealed class Picture : Image, IReadable
{
    public Picture() => CatchesPointer = false;

    protected override void OnEnable() => KeepReadable();

    public void KeepReadable() => Mirror.TurnBack(this);
}
