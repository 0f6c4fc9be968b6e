namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>Where lines of the raiders' advance cross an edge of the map's mesh. All lines that cross the edge share it.</summary>
sealed class EdgeCrossing(TriangulationVertex a, TriangulationVertex b, int indexA, int indexB)
{
    /// <summary>How far along its lines it lies from their middle, in half units of the map.</summary>
    public float arc;

    /// <summary>What its neighbours ask of <see cref="arc"/>, and how much that weighs.</summary>
    public float arcForce, arcWeight;

    public int useCount;

    public int indexA { get; } = indexA;

    public int indexB { get; } = indexB;

    public Vector2 position { get; } = (a.position + b.position) / 2;

    public float meanDepth { get; } = (a.depth + b.depth) * 0.5f;
}
