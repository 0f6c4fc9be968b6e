namespace Engine;

/// <summary>Runs the frames, each phase in its order.</summary>
public static class GameLoop
{
    /// <summary>Set to end the program after the current frame.</summary>
    public static bool QuitAsked { get; set; }

    /// <summary>Whether the program starts anew once it has ended.</summary>
    public static bool RestartAsked { get; private set; }

    /// <summary>Ends the program after the current frame, and starts it anew.</summary>
    public static void Restart() => QuitAsked = RestartAsked = true;

    /// <summary>As many frames a second as the eye can tell apart.</summary>
    public const int UsualFrameRate = 60;

    /// <summary>The most frames a second. A slower display sets the pace itself.</summary>
    public static int FrameRate
    {
        get;
        set => field = Math.Max(value, 1);
    } = UsualFrameRate;

    /// <summary>A display that is faster than the limit by no more than this sets the pace itself.</summary>
    const double slack = 0.001;

    /// <summary>Runs frames, as many a second as the display and <see cref="FrameRate"/> allow, until somebody asks to quit.</summary>
    public static void Run()
    {
        var last = Time.SinceStart;
        var due = last;
        while (!QuitAsked)
        {
            Screen.TakeEvents();
            var now = Time.SinceStart;
            Frame(now - last);
            last = now;
            due = WaitUntil(due + 1.0 / FrameRate);
        }
        Scenes.Quit();
    }

    /// <summary>Waits for the next frame and gives the moment from which it counts.</summary>
    static double WaitUntil(double due)
    {
        var early = due - Time.SinceStart;
        if (early < slack) return due - early;
        SDL.SDL3.SDL_DelayPrecise((ulong)(early * 1e9));
        return due;
    }

    /// <summary>One whole frame. What is switched on in one phase takes part in the later ones.</summary>
    /// <remarks>
    /// Where drawing is slow, a frame that leaves input waiting isn't drawn, since the next one has to come soon. Else quick taps would be
    /// answered later and later.
    /// </remarks>
    /// <param name="elapsed">Real seconds since the last frame.</param>
    public static void Frame(double elapsed)
    {
        const double slowFrame = 0.05;
        Time.Advance(elapsed);
        Scenes.Advance();
        InputQueue.Deliver();
        Pointers.Deliver(Controllers.Pointers);
        while (Time.TakePhysicsStep())
        {
            PhysicsWorld.BeginStep();
            Phases.RunPhysicsSteps();
            PhysicsWorld.Step();
        }
        PhysicsWorld.BeginFrame();
        Phases.RunUpdates();
        DelayedCalls.Run();
        Routines.RunFrame();
        Animations.Advance();
        Phases.RunLateUpdates();
        Destructions.Finish();
        Mixer.Update();
        Canvases.Refresh();
        if (elapsed < slowFrame || !InputQueue.IsWaiting) Cameras.Draw();
        Routines.RunEndOfFrame();
        Screen.Present();
    }

    /// <summary>Back to an empty world at time zero.</summary>
    public static void Reset()
    {
        Scenes.Clear();
        PhysicsWorld.Reset();
        Canvases.Reset();
        Assets.Clear();
        InputQueue.Reset();
        Pictures.Reset();
        Mixer.Reset();
        Shader.Globals.Reset();
        Time.Reset();
        QuitAsked = RestartAsked = false;
    }
}
