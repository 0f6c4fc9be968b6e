namespace Tests.Engine.Objects;

/// <summary>Writes down which callbacks came, in one list for all.</summary>
public class Recorder : Component
{
    public static readonly List<string> calls = [];

    public Action<string>? on;

    protected override void OnCreate() => Note("create");
    protected override void OnEnable() => Note("enable");
    protected override void OnStart() => Note("start");
    protected override void OnPhysicsStep() => Note("step");
    protected override void OnUpdate() => Note("update");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnDisable() => Note("disable");
    protected override void OnDestroy() => Note("destroy");

    void Note(string what)
    {
        calls.Add($"{Name}.{what}");
        on?.Invoke(what);
    }

    /// <summary>What came since the last time, without the frame calls unless asked for.</summary>
    public static string Take(bool frames = false)
    {
        var text = string.Join(" ", calls.Where(c => frames || !(c.EndsWith(".update") || c.EndsWith(".late") || c.EndsWith(".step"))));
        calls.Clear();
        return text;
    }
}

/// <summary>Comes before every plain <see cref="Recorder"/> in each phase.</summary>
[Order(-10)]
public sealed class EarlyRecorder : Recorder;
