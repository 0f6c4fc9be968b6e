namespace Engine;

/// <summary>The stretch of sound that is mixed in one go, for both ears: less than three thousandths of a second.</summary>
sealed class Block
{
    public const int Frames = 128;

    public readonly float[] Left = new float[Frames], Right = new float[Frames];

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }
}
