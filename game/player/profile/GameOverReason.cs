namespace Varnhold.Skerrywar;

/// <summary>How a campaign has ended.</summary>
public enum GameOverReason { None, Won, AllDead, VikingFrontier, NoLevels }
