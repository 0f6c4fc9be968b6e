namespace Tests.Server;

/// <summary>A clock that stands still until the test moves it.</summary>
public sealed class Clock : TimeProvider
{
    public DateTimeOffset now = new(2031, 5, 4, 10, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;
}
