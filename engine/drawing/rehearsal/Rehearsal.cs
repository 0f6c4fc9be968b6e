using System.Diagnostics;

namespace Engine;

/// <summary>
/// Lets the device get ready for what it will draw. It finishes a shader only when it first draws with it, and shrinks sheets of pictures
/// when it first reads them, which would hold up a frame in the middle of the game.
/// </summary>
public static class Rehearsal
{
    /// <summary>Milliseconds of a frame, after which the next one goes on.</summary>
    const double share = 8;

    /// <summary>Gets ready for all that is in the world now, in as many frames as it takes.</summary>
    /// <param name="keyword">One that is on for all shaders only now and then. It is switched off.</param>
    public static IEnumerator Run(string keyword)
    {
        Shader.Globals.Switch(keyword, false);
        return Run(Renderers.All.ToArray()!);
    }

    /// <summary>Gets ready for things that will soon be in the world.</summary>
    public static IEnumerator Run(IEnumerable<Renderer> renderers)
    {
        if (Screen.IsMinimised || Device.Current is not { } device) yield break;
        var roles = new Dictionary<string, Role>();
        foreach (var renderer in renderers)
            foreach (var material in renderer.Materials)
                if (new Role(material, renderer.Properties) is var role && !device.Knows(role)) roles.TryAdd(role.Look, role);

        var understudies = Screen.Understudies;
        foreach (var role in roles.Values) understudies.Learn(role, Understudies.Turn.Now);
        while (understudies.AreOfUse && !roles.Values.All(device.Knows))
        {
            understudies.Perform(device, Share());
            yield return null;
        }

        var isSpent = Share();
        Action[] left =
        [
            .. roles.Values.Select<Role, Action>(role => () => device.Rehearse(role)),
            .. Pictures.Sheets.Select<Texture, Action>(sheet => () => device.Bind(sheet, 0)),
        ];
        foreach (var work in left)
        {
            work();
            if (!isSpent()) continue;
            yield return null;
            isSpent = Share();
        }
    }

    /// <summary>
    /// Gets ready for all materials that there are, as long as it runs. The long part of the work is done beside the main thread, which
    /// then has little left to do in a frame. Where that can't be, nothing is done before its time.
    /// </summary>
    /// <param name="keyword">One that will be switched on for all shaders now and then: they get ready for both.</param>
    /// <param name="hasTime">Whether the device takes over sheets of pictures, too, that nobody has asked for yet.</param>
    public static IEnumerator RunAhead(string keyword, bool hasTime = true)
    {
        const int pause = 5;    // frames from one look for new ones to the next
        if (Device.Current is not { } device) yield break;
        var (sheets, known) = (new Queue<Texture>(), new HashSet<Texture>());
        var (learnt, there) = (0, 0);
        for (var frame = 0; Screen.Understudies.AreOfUse; frame++)
        {
            if (frame % pause == 0)
            {
                // Somebody may still be at work on those that weren't there at the last look.
                if (learnt < there) Learn(learnt, there);
                (learnt, there) = (there, Material.Newest);
            }
            if (!Screen.IsMinimised && !Screen.IsPlain && !Canvases.HideWorld)
            {
                if (hasTime && sheets.TryDequeue(out var sheet)) device.Bind(sheet, 0);
                else Screen.Understudies.Perform(device, Share());
            }
            yield return null;
        }

        void Learn(int after, int last)
        {
            var isOn = Shader.Globals.IsOn(keyword);
            foreach (var on in (bool[])[false, true])
            {
                Shader.Globals.Switch(keyword, on);
                foreach (var (material, _) in Material.All)
                    if (material.Number > after && material.Number <= last && !device.Knows(material))
                        Screen.Understudies.Learn(new(material), TurnOf(material, on));
            }
            Shader.Globals.Switch(keyword, isOn);
            foreach (var sheet in Pictures.Sheets)
                if (known.Add(sheet)) sheets.Enqueue(sheet);
        }

        // The player comes to the chart, which is all interface, before any island.
        static Understudies.Turn TurnOf(Material material, bool on) =>
            on ? Understudies.Turn.Last
            : ShaderSource.Of(material.Shader).IsForInterface ? Understudies.Turn.Next : Understudies.Turn.Then;
    }

    /// <summary>Tells when the time is over that a frame has for this.</summary>
    static Func<bool> Share()
    {
        var start = Stopwatch.GetTimestamp();
        return () => Stopwatch.GetElapsedTime(start).TotalMilliseconds > share;
    }
}
