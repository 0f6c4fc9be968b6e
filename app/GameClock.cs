namespace Varnhold.Skerrywar.App;

/// <summary>The time of a game that nobody watches: its frames fly by, or take long. Its own server has to see the same time pass.</summary>
sealed class GameClock : TimeProvider
{
    readonly DateTimeOffset start = DateTimeOffset.UtcNow;

    public override DateTimeOffset GetUtcNow() => start.AddSeconds(Engine.Time.RealNow);
}
