using System.Diagnostics;

namespace Engine;

/// <summary>The clocks. They stand still within a frame, except <see cref="SinceStart"/>.</summary>
public static class Time
{
    /// <summary>Seconds of game time between two physics steps.</summary>
    public const float PhysicsStep = 1f / 50;

    /// <summary>A longer frame slows the game down instead of making things jump.</summary>
    public const float LongestDelta = 0.1f;

    /// <summary>No frame takes so many seconds: the device has slept. On some systems its clock runs on meanwhile.</summary>
    const double nap = 60;

    static readonly long start = Stopwatch.GetTimestamp();
    static float frameDelta;
    static double physicsTime, levelLoadedAt;

    /// <summary>Game seconds since the last frame; inside a physics step, the length of that step.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the last frame, however fast the game runs.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>A calm version of <see cref="RealDelta"/>, for what should not twitch with single slow frames.</summary>
    public static float SmoothDelta { get; private set; } = 1f / 60;

    /// <summary>Game time in seconds.</summary>
    public static double Now { get; private set; }

    /// <summary>Sum of all <see cref="RealDelta"/>s.</summary>
    public static double RealNow { get; private set; }

    /// <summary>Seconds since the program started, at this very moment.</summary>
    public static double SinceStart => Stopwatch.GetElapsedTime(start).TotalSeconds;

    /// <summary>Game time since a scene last took the place of all others.</summary>
    public static double SinceLevelLoad => Now - levelLoadedAt;

    /// <summary>Grows by one a frame; 0 before the first.</summary>
    public static int Frame { get; private set; }

    /// <summary>How fast game time passes: 0 stands still, 1 is normal.</summary>
    public static float Scale
    {
        get;
        set => field = Math.Max(0, value);
    } = 1;

    /// <summary>Whether a clock has reached a moment. Frame times that are added up may miss it by a hair.</summary>
    internal static bool HasCome(double moment, double clock) => clock >= moment - 1e-5;

    internal static void Advance(double elapsed)
    {
        Frame++;
        if (elapsed > nap) elapsed = LongestDelta;    // nobody has watched meanwhile
        RealDelta = (float)elapsed;
        RealNow += elapsed;
        SmoothDelta += (RealDelta - SmoothDelta) * 0.05f;
        Delta = frameDelta = Math.Min((float)elapsed, LongestDelta) * Scale;
        Now += frameDelta;
    }

    /// <summary>Whether another physics step fits before now; inside it <see cref="Delta"/> is the step.</summary>
    internal static bool TakePhysicsStep()
    {
        if (Now - physicsTime < PhysicsStep)
        {
            Delta = frameDelta;
            return false;
        }
        physicsTime += PhysicsStep;
        Delta = PhysicsStep;
        return true;
    }

    /// <summary>How far the frame lies between the last physics step (0) and the next one (1).</summary>
    internal static float PhysicsFraction => (float)((Now - physicsTime) / PhysicsStep);

    internal static void LevelLoaded() => levelLoadedAt = Now;

    internal static void Reset()
    {
        Frame = 0;
        Delta = RealDelta = frameDelta = 0;
        SmoothDelta = 1f / 60;
        Now = RealNow = physicsTime = levelLoadedAt = 0;
        Scale = 1;
    }
}
