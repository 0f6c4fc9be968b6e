namespace Engine;

/// <summary>Runs the frames, each phase in its order.</summary>
public static class GameLoop
{
    /// <summary>Set to end the program after the current frame.</summary>
    public static bool QuitAsked { get; set; }

    /// <summary>One whole frame. What is switched on in one phase takes part in the later ones.</summary>
    /// <param name="elapsed">Real seconds since the last frame.</param>
    public static void Frame(double elapsed)
    {
        Time.Advance(elapsed);
        Scenes.Advance();
        InputQueue.Deliver();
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
        Cameras.Draw();
        Routines.RunEndOfFrame();
        Screen.Present();
    }

    /// <summary>Back to an empty world at time zero.</summary>
    public static void Reset()
    {
        Scenes.Clear();
        PhysicsWorld.Reset();
        Assets.Clear();
        Time.Reset();
        QuitAsked = false;
    }
}
