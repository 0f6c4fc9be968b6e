namespace Engine;

/// <summary>The drawing's part in a frame: every camera in its order, then the interface.</summary>
static class Cameras
{
    static readonly int time = Shader.Id("_Time");
    static readonly List<Camera> running = [];
    static readonly List<Camera> drawing = [];

    public static Camera? Main
    {
        get
        {
            foreach (var camera in running)
                if (camera.IsMain) return camera;
            return null;
        }
    }

    /// <summary>The first camera that shows a layer.</summary>
    public static Camera? Showing(int layer)
    {
        foreach (var camera in running)
            if ((camera.Layers >> layer & 1) != 0) return camera;
        return null;
    }

    public static void Add(Camera camera) => running.Add(camera);

    public static void Remove(Camera camera) => running.Remove(camera);

    public static void Draw()
    {
        if (Screen.IsMinimised) return;
        Shader.Globals.Set(time, new Vector2((float)Time.Now, (float)Time.RealNow));
        drawing.Clear();
        var alone = running.Exists(static c => c.Alone);
        foreach (var camera in running)
        {
            if (alone && !camera.Alone || Canvases.HideWorld && camera.Target is null) continue;
            // Cameras are few and nearly sorted. Those of equal order stay as they came.
            var place = drawing.Count;
            while (place > 0 && drawing[place - 1].Order > camera.Order) place--;
            drawing.Insert(place, camera);
        }
        foreach (var camera in drawing)
            if (camera.IsRunning) camera.Draw();
        Canvases.Draw(overNothing: !Canvases.HideWorld && !drawing.Exists(static c => c.Target is null));
    }
}
