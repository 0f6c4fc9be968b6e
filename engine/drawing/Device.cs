namespace Engine;

/// <summary>The graphics device: turns draw lists into pictures.</summary>
sealed class Device
{
    /// <summary>None while the game runs without a window.</summary>
    public static Device? Current { get; internal set; }

    public void Execute(DrawList list) => throw new NotImplementedException();

    public void ReadPixels(RenderTexture source, int x, int y, Texture into) => throw new NotImplementedException();

    public void Forget(Resource resource) => throw new NotImplementedException();
}
