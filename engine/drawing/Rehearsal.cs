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

    /// <summary>Gets ready for the whole world, some sheets and shaders in each frame.</summary>
    /// <param name="keyword">One that will be switched on for all shaders now and then: they get ready for both.</param>
    public static IEnumerator Run(string keyword) => Run(
        Material.All.Select(static known => known.Key).Where(static material => !ShaderSource.Of(material.Shader).IsForInterface), keyword);

    /// <summary>Gets ready for these materials.</summary>
    public static IEnumerator Run(IEnumerable<Material> materials, string? keyword = null)
    {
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
        foreach (var on in (bool[])(keyword is null ? [false] : [true, false]))
        {
            if (keyword is not null) Shader.Globals.Switch(keyword, on);
            foreach (var material in materials.ToArray())
            {
                if (!device.Rehearse(material, stage) || !IsSpent()) continue;
                yield return null;
                start = Stopwatch.GetTimestamp();
            }
        }
        stage.Release();

        bool IsSpent() => Stopwatch.GetElapsedTime(start).TotalMilliseconds > share;
    }
}
