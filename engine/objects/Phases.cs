/*
 * Holds one list of components for each frame callback and runs them phase by phase. Enter puts a
 * component that starts running into the lists of the callbacks it overrides, and Leave takes it
 * out of them. Each run first empties the list of starts, so a component has had its start before
 * its first step or update. The nested structs tell PhaseList which slot and which method belong
 * to a phase.
 */
namespace Engine;

/// <summary>The walks over all running components that override a frame callback.</summary>
static class Phases
{
    static readonly PhaseList<StartPhase> starts = new();
    static readonly PhaseList<PhysicsStepPhase> physicsSteps = new();
    static readonly PhaseList<UpdatePhase> updates = new();
    static readonly PhaseList<LateUpdatePhase> lateUpdates = new();

    public static void Enter(Component component)
    {
        var callbacks = component.callbacks;
        // A component turned off before its start came is queued again when it is next turned on;
        // one that has started is not.
        if (callbacks.Has(Callback.Start) && (component.stage & ComponentStage.Started) == 0) starts.Add(component);
        if (callbacks.Has(Callback.PhysicsStep)) physicsSteps.Add(component);
        if (callbacks.Has(Callback.Update)) updates.Add(component);
        if (callbacks.Has(Callback.LateUpdate)) lateUpdates.Add(component);
    }

    public static void Leave(Component component)
    {
        // Removing does nothing where the slot is 0, so the overridden callbacks need no check
        // here.
        starts.Remove(component);
        physicsSteps.Remove(component);
        updates.Remove(component);
        lateUpdates.Remove(component);
    }

    /// <summary>Starts new components, and those that they bring up, before the phase that follows.</summary>
    static void RunStarts()
    {
        while (starts.Any) starts.Run();
    }

    public static void RunPhysicsSteps()
    {
        RunStarts();
        physicsSteps.Run();
    }

    public static void RunUpdates()
    {
        // Components that a start brings up join the updates before the walk below sets its limit,
        // and so are updated in this same run.
        RunStarts();
        updates.Run();
    }

    public static void RunLateUpdates()
    {
        RunStarts();
        lateUpdates.Run();
    }

    readonly struct StartPhase : IPhase
    {
        public static ref int Slot(Component component) => ref component.slots.start;

        public static void Call(Component component)
        {
            // Leaving the list and setting the mark come before the call. If OnStart throws, it is
            // not tried again, and the loop in RunStarts can still end.
            starts.Remove(component);
            component.stage |= ComponentStage.Started;
            component.CallStart();
        }
    }

    readonly struct PhysicsStepPhase : IPhase
    {
        public static ref int Slot(Component component) => ref component.slots.physicsStep;
        public static void Call(Component component) => component.CallPhysicsStep();
    }

    readonly struct UpdatePhase : IPhase
    {
        public static ref int Slot(Component component) => ref component.slots.update;
        public static void Call(Component component) => component.CallUpdate();
    }

    readonly struct LateUpdatePhase : IPhase
    {
        public static ref int Slot(Component component) => ref component.slots.lateUpdate;
        public static void Call(Component component) => component.CallLateUpdate();
    }
}

/// <summary>Where a component stands in each phase's list, as index + 1, so that it can leave without a search.</summary>
struct PhaseSlots
{
    /// <summary>
    /// 0 means not in the list. Each phase needs a slot of its own, since Add ignores a component
    /// whose slot is already set.
    /// </summary>
    public int start, physicsStep, update, lateUpdate;
}
