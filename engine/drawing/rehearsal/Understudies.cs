using System.Collections.Concurrent;
using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// They draw first with what the screen will show later: drivers keep what they have made for a shader, and need only a moment when the
/// screen asks for it. Where they can't do that, or the driver keeps nothing, there are none. Those who have nothing more to do leave, since
/// each takes as much memory as some sheets of pictures. For the main thread.
/// </summary>
sealed class Understudies
{
    /// <summary>What there is to draw, in the order of <see cref="Turn"/>.</summary>
    readonly ConcurrentQueue<Role>[] roles = [new(), new(), new(), new()];

    readonly ConcurrentQueue<Role> drawn = new();
    readonly SemaphoreSlim waiting = new(0);
    readonly Dictionary<string, Role> known = [];
    readonly int patience;
    Understudy[] all;
    volatile bool isClosing;

    /// <summary>How often the screen took as long as the understudy before it.</summary>
    int failures;

    /// <param name="patience">Milliseconds for which each waits for something to do.</param>
    public Understudies(GL gl, int patience = 3000)
    {
        this.patience = patience;
        all = Engage(OperatingSystem.IsMacOS() ? 0 : NumberFor(gl));    // there, only the main thread may have windows
    }

    /// <summary>A processor makes one shader after another, but graphics cards come with drivers that share the work out.</summary>
    static int NumberFor(GL gl) => Device.IsProcessor(gl) ? Math.Clamp(Environment.ProcessorCount / 2 - 1, 1, 3) : 1;

    /// <summary>When something is to be drawn: what is waited for, what comes next, all the rest, and what may never be seen.</summary>
    public enum Turn { Now, Next, Then, Last }

    /// <summary>False where there can be no second device, and once it has turned out that the driver keeps nothing.</summary>
    public bool AreOfUse => !isClosing && Array.Exists(all, static one => !one.HasFailed);

    /// <summary>How many have not left yet.</summary>
    public int Count => all.Count(static one => one.IsThere);

    Understudy[] Engage(int count)
    {
        var some = new Understudy[count];
        for (var i = 0; i < count; i++) some[i] = new(Next, drawn.Enqueue);
        return some;
    }

    /// <summary>Draws this once, when its turn comes.</summary>
    public void Learn(Role role, Turn turn)
    {
        if (known.TryGetValue(role.Look, out var same))
        {
            if (turn >= same.Turn) return;
            role = same;
        }
        known[role.Look] = role;
        role.Turn = turn;
        roles[(int)turn].Enqueue(role);
        waiting.Release();
    }

    /// <summary>Lets the screen draw with what is ready, as long as there is time.</summary>
    public void Perform(Device device, Func<bool> isSpent)
    {
        if (AreOfUse && Count == 0)
        {
            foreach (var one in all) one.Close();
            if (waiting.CurrentCount > 0) all = Engage(1);    // there is something new to draw after all
        }
        while (!isSpent() && drawn.TryDequeue(out var role))
        {
            var start = Stopwatch.GetTimestamp();
            device.Rehearse(role);
            Judge(Stopwatch.GetElapsedTime(start).TotalSeconds, role.Seconds);
        }
    }

    /// <summary>Ends the work where the driver keeps nothing of it, since it would only hold up the screen.</summary>
    /// <param name="before">How long the understudy took for the same.</param>
    internal void Judge(double seconds, double before)
    {
        const double noticeable = 0.02;
        const int most = 3;
        failures = seconds > Math.Max(noticeable, before / 2) ? failures + 1 : 0;
        if (failures >= most) Dismiss();
    }

    void Dismiss()
    {
        isClosing = true;
        drawn.Clear();
        waiting.Release(all.Length + 1);
    }

    public void Close()
    {
        Dismiss();
        foreach (var one in all) one.Close();
    }

    Role? Next()
    {
        while (true)
        {
            if (!waiting.Wait(patience) || isClosing) return null;
            foreach (var turn in roles)
                if (turn.TryDequeue(out var role))
                {
                    if (role.Begin()) return role;
                    break;    // it was asked for twice
                }
        }
    }
}
