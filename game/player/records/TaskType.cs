namespace Varnhold.Skerrywar;

/// <summary>What a task is about.</summary>
public enum TaskType { WatchAd = 1, KillEnemy, GetStar, ResourceGet, ResourceUse }
