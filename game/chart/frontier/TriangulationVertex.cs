namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>A corner of the mesh that covers a campaign's map.</summary>
/// <param name="isLevel">Whether a level lies there.</param>
/// <param name="levelIndex">The level that the corner belongs to, by its place in the campaign's list.</param>
/// <param name="depth">How far the raiders have to advance to reach it.</param>
public sealed record TriangulationVertex(bool isLevel, int levelIndex, int depth, Vector2 position);
