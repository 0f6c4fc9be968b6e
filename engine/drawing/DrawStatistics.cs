namespace Engine;

/// <summary>What the last frame asked of the graphics device.</summary>
public static class DrawStatistics
{
    static int calls, triangles;

    public static int DrawCalls { get; private set; }

    public static int Triangles { get; private set; }

    internal static void Count(int drawnTriangles)
    {
        calls++;
        triangles += drawnTriangles;
    }

    internal static void FrameDone()
    {
        (DrawCalls, Triangles) = (calls, triangles);
        calls = triangles = 0;
    }
}
