namespace Varnhold.Skerrywar;

/// <summary>What a task counts.</summary>
public enum TaskType { WatchAd = 1, KillEnemy, GetStar, ResourceGet, ResourceUse }
