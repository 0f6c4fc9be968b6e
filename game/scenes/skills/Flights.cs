using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>
/// How each kind of missile is shot at targets far and near. Working that out takes seconds, so the results are stored with the game.
/// </summary>
/// <remarks>After a change here, <c>dotnet run -c Release --project bench -- flights</c> works them out again.</remarks>
static class Flights
{
    const string folder = "flights";

    /// <summary>
    /// Passes of the search for the best flights. The first number is enough for flights that hit; stored ones get many more.
    /// </summary>
    const int quickPasses = 300, thoroughPasses = 30000;

    public static readonly TrajectoryUtility arrow =
        Missile("arrow", distanceCount: 6, "0.12 + 0.045 * endX + 0.03 * f_abs(endY)",
            new() { minSpeed = 1, maxSpeed = 18, startOffset = 0.1f });

    /// <summary>Flies high and comes down as steep as rain: over houses, and onto soldiers who hide behind them.</summary>
    public static readonly TrajectoryUtility volley =
        Missile("volley", distanceCount: 7, "1.05 + 0.05 * endX + 0.03 * f_abs(endY)",
            new() { minSpeed = 1, maxSpeed = 16, startOffset = 0.1f });

    /// <summary>Flies nearly straight, from a bow as tall as a man.</summary>
    public static readonly TrajectoryUtility greatArrow =
        Missile("great-arrow", distanceCount: 7, "0.26 + 0.08 * endX + 0.03 * f_abs(endY)",
            new() { minSpeed = 1, maxSpeed = 18, startOffset = 0.2f });

    public static readonly TrajectoryUtility axe =
        Missile("axe", distanceCount: 4, "0.32 + 0.12 * endX + 0.03 * f_abs(endY)",
            new() { minSpeed = 1, maxSpeed = 12, startOffset = 0.1f });

    static TrajectoryUtility Missile(string name, int distanceCount, string flightTime, ProjectileSettings settings)
    {
        var utility = new TrajectoryUtility
        {
            distanceCount = distanceCount, maxHeight = 3, projectileSettings = settings,
            // To hit counts most. Flight times that grow steadily with the distance make it possible to mix two neighbouring flights.
            costFunction = new() { expression = $"distance * 20 + f_abs(time - ({flightTime}))" },
            validFunction = new() { expression = "distance < 0.2" },
        };
        _ = new SceneObject(name) { utility };
        if (!Read(utility))
        {
            Log.Warning($"No flights are stored for the missile {name} as it is now, so it gets some that are less exact");
            WorkOut(utility, quickPasses);
        }
        return utility;
    }

    static void WorkOut(TrajectoryUtility utility, int passes)
    {
        utility.Init(new Chance(1));
        for (var i = 0; i < passes; i++) utility.Refine();
    }

    static string FileOf(TrajectoryUtility utility) => $"{folder}/{utility.Name}.txt";

    /// <summary>All settings that the flights depend on, as text.</summary>
    static string Conditions(TrajectoryUtility u)
    {
        var missile = u.projectileSettings;
        return $"{u.distanceCount} {u.minHeight} {u.maxHeight} | {u.costFunction.expression} | {u.validFunction.expression} | "
            + $"{missile.minSpeed} {missile.maxSpeed} {missile.drag} {missile.startOffset} {missile.gravity} {Time.PhysicsStep}";
    }

    static bool Read(TrajectoryUtility utility)
    {
        if (Content.Text(FileOf(utility)) is not { } text || text.Split('\n') is not [var conditions, .. var lines]
            || conditions != Conditions(utility)) return false;
        utility.trajectories = [.. lines.Where(static line => line != "").Select(static line => ReadFlight(line.Split(' ')))];
        utility.MeasureRange();
        return true;
    }

    static TrajectoryUtility.Trajectory ReadFlight(string[] words)
    {
        var n = Array.ConvertAll(words, static word => float.Parse(word, CultureInfo.InvariantCulture));
        return new(new(n[0], n[1], 0), new(new(n[2], n[3]))
        {
            impactVelocity = new(n[4], n[5]), highPoint = new(n[6], n[7]), midPoint = new(n[8], n[9]), impactTime = n[10], validity = n[11],
        });
    }

    /// <summary>Works out the flights of all missiles and stores them.</summary>
    /// <param name="content">The folder that the game's content lies in.</param>
    public static void Store(string content) => Parallel.ForEach([arrow, volley, greatArrow, axe], utility =>
    {
        WorkOut(utility, thoroughPasses);
        var lines = utility.trajectories.Select(static t => string.Join(' ', new[]
        {
            t.end.XY(), t.startVelocity, t.impactVelocity, t.attributes.highPoint, t.attributes.midPoint,
            new(t.impactTime, t.attributes.validity),
        }.Select(static v => FormattableString.Invariant($"{v.X:0.####} {v.Y:0.####}"))));
        var file = Path.Combine(content, FileOf(utility));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, string.Join('\n', [Conditions(utility), .. lines, ""]));
    });
}
