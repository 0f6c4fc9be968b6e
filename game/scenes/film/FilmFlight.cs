namespace Varnhold.Skerrywar;

/// <summary>Flies a camera slowly around an island, nearer to where most happens, and back again.</summary>
sealed class FilmFlight(CinematicCamera camera, Island island)
{
    const float degreesPerSecond = 5, secondsPerDive = 26, haste = 0.4f;

    /// <summary>How much the camera sees, in radii of the island's fog: from afar, and close by.</summary>
    const float farView = 1.5f, nearView = 0.7f;

    Vector3 focus = Middle(island);
    double start = Time.RealNow;

    static Vector3 Middle(Island island) => new(0, island.size.Y / 4, 0);

    public void Step()
    {
        var time = (float)(Time.RealNow - start);
        var nearness = 0.5f - 0.5f * MathF.Cos(time * MathF.Tau / secondsPerDive);
        var aim = Maths.Lerp(Middle(island), Fight ?? Middle(island), nearness);
        focus = Maths.Lerp(focus, aim, haste * Time.RealDelta);
        camera.Yaw += degreesPerSecond * Time.RealDelta;
        camera.ViewHeight = island.fog.outerRadius * Maths.Lerp(farView, nearView, nearness);
        camera.PanPosition = focus;
    }

    /// <summary>The raider who is nearest to one of the player's people.</summary>
    Vector3? Fight => island.enemyFaction.agents.Where(static raider => raider.navPos.hasIsland)
        .MinBy(static raider => raider.flowDistance)?.worldPosition;
}
