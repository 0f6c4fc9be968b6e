namespace Tests.Server;

/// <summary>A test that needs PostgreSQL. Where there is none it says so, but for CI, which has to have it.</summary>
public sealed class PostgresFactAttribute : FactAttribute
{
    public PostgresFactAttribute()
    {
        if (!Postgres.IsInstalled && Environment.GetEnvironmentVariable("CI") is null) Skip = "PostgreSQL is not installed.";
    }
}
