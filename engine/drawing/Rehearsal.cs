namespace Engine;

/// <summary>
/// Lets the device get ready for what it will draw. It finishes a shader only when it first draws with it, and shrinks sheets of pictures
/// when it first reads them, which would hold up a frame in the middle of the game.
/// </summary>
public static class Rehearsal
{
    /// <summary>Takes a frame for each sheet, and for each shader of the world that is new to the device.</summary>
    /// <param name="keyword">One that will be switched on for all shaders now and then: they get ready for both.</param>
    public static IEnumerator Run(string keyword)
    {
        if (Screen.IsMinimised || Device.Current is not { } device) yield break;
        foreach (var sheet in Pictures.Sheets.ToArray())
        {
            device.Bind(sheet, 0);
            yield return null;
        }
        var stage = new RenderTexture(8, 8) { Name = "Rehearsal" };
        foreach (var on in (bool[])[true, false])
        {
            Shader.Globals.Switch(keyword, on);
            foreach (var (material, _) in Material.All.ToArray())
                if (!ShaderSource.Of(material.Shader).IsForInterface && device.Rehearse(material, stage)) yield return null;
        }
        stage.Release();
    }
}
