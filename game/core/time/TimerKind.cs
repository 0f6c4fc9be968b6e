namespace Varnhold.Skerrywar;

/// <summary>Whether a timer rests while the others do.</summary>
public enum TimerKind { Normal = 0, NoPause = 1 }
