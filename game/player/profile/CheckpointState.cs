namespace Varnhold.Skerrywar;

/// <summary>Whether a level is a checkpoint, and what has become of it.</summary>
public enum CheckpointState : byte { None = 0, Destroyed = 1, Available = 2, Saved = 3, Current = 4 }
