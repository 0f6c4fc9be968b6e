namespace Varnhold.Skerrywar;

/// <summary>Marks an object that only developers need. <see cref="SceneMarks"/> takes it out for everybody else.</summary>
public sealed class DebugOnly : Component;
