namespace SpriteComposing;

/// <summary>Draws itself into a picture that is being composed.</summary>
public interface ISpritePart
{
    /// <param name="placement">The matrix from the part's world to where it is wanted in the picture.</param>
    void Draw(DrawList list, Matrix4x4 placement);
}
