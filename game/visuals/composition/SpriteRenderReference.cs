namespace SpriteComposing;

/// <summary>Draws something several times in a row into a composition.</summary>
public sealed class SpriteRenderReference : Component, ISpritePart
{
    /// <summary>The thing to draw, which may be off itself.</summary>
    public Transform? reference;

    public int count;

    /// <summary>Length of the row.</summary>
    public float width;

    /// <summary>How far the first copy is moved, measured in steps of the row.</summary>
    public float offset;

    /// <summary>How many copies are added to the row, without making it longer.</summary>
    [NotCloned] public int extraCount;

    public void Draw(DrawList list, Matrix4x4 placement)
    {
        var all = count + extraCount;
        if (all < 1 || reference.Alive() is not { } repeated) return;
        var span = width * count / all;
        for (var i = 0; i < all; i++)
        {
            var step = Matrix4x4.CreateTranslation(-span * ((offset + i) / count), 0, 0);
            ComposedSprite.DrawTree(repeated.Object, list, repeated.InverseMatrix * step * Transform.WorldMatrix * placement);
        }
    }
}
