namespace Varnhold.Skerrywar;

/// <summary>Values of a shot that can be asked for one by one.</summary>
public enum TrajectoryAttribute { StartVelocity = 0, HighPoint = 1, ImpactVelocity = 2, ImpactTime = 3, MidPoint = 4 }
