namespace Varnhold.Skerrywar.Server;

/// <summary>What a task counts.</summary>
enum TaskKind
{
    WatchAd = 1,
    KillEnemy = 2,
    GetStar = 3,
}
