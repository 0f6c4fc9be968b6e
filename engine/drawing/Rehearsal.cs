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
        if (Screen.IsMinimised || Device.Current is not { } device) yield break;
        var start = Stopwatch.GetTimestamp();
        foreach (var sheet in Pictures.Sheets.ToArray())
        {
            device.Bind(sheet, 0);
            if (!IsSpent()) continue;
            yield return null;
            start = Stopwatch.GetTimestamp();
        }
        var stage = new RenderTexture(8, 8) { Name = "Rehearsal" };
        foreach (var renderer in Renderers.All.ToArray())
            foreach (var material in renderer!.Materials)
            {
                if (device.Knows(material)) continue;
                device.Rehearse(new(material, renderer.Properties), stage);
                if (!IsSpent()) continue;
                yield return null;
                start = Stopwatch.GetTimestamp();
            }
        stage.Release();

        bool IsSpent() => Stopwatch.GetElapsedTime(start).TotalMilliseconds > share;
    }

    /// <summary>
    /// Gets ready for all materials that there are, as long as it runs. The long part of the work is done beside the main thread, which
    /// then has little left to do in a frame.
    /// </summary>
    /// <param name="keyword">One that will be switched on for all shaders now and then: they get ready for both.</param>
    public static IEnumerator RunAhead(string keyword)
    {
        const int pause = 5;    // frames from one look for new ones to the next
        if (Device.Current is not { } device) yield break;
        var stage = new RenderTexture(8, 8) { Name = "Rehearsal" };
        var (sheets, known) = (new Queue<Texture>(), new HashSet<Texture>());
        var (learnt, there) = (0, 0);
        for (var frame = 0; ; frame++)
        {
            if (frame % pause == 0)
            {
                // Somebody may still be at work on those that weren't there at the last look.
                if (learnt < there) Learn(learnt, there);
                (learnt, there) = (there, Material.Newest);
            }
            if (!Screen.IsMinimised && !Screen.IsPlain && !Canvases.HideWorld)
            {
                if (Screen.Understudy.TryTake(out var role)) device.Rehearse(role, stage);
                else if (sheets.TryDequeue(out var sheet)) device.Bind(sheet, 0);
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
                        Screen.Understudy.Learn(new(material), TurnOf(material, on));
            }
            Shader.Globals.Switch(keyword, isOn);
            foreach (var sheet in Pictures.Sheets)
                if (known.Add(sheet)) sheets.Enqueue(sheet);
        }

        // The player comes to the chart, which is all interface, before any island.
        static Understudy.Turn TurnOf(Material material, bool on) =>
            on ? Understudy.Turn.Last : ShaderSource.Of(material.Shader).IsForInterface ? Understudy.Turn.First : Understudy.Turn.Then;
    }
}
