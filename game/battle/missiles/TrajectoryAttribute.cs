namespace Varnhold.Skerrywar;

/// <summary>What can be asked of a shot by itself.</summary>
public enum TrajectoryAttribute { StartVelocity = 0, HighPoint = 1, ImpactVelocity = 2, ImpactTime = 3, MidPoint = 4 }
