namespace Varnhold.Skerrywar.Server;

/// <summary>What a task counts.</summary>
enum TaskKind
{
    WatchAd = 1,
    KillEnemy = 2,
    GetStar = 3,
    ResourceGet = 4,
    ResourceUse = 5,
}
