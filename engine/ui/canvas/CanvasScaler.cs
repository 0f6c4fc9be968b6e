namespace Engine;

public enum CanvasScaling
{
    /// <summary>As large as the screen allows while it shows at least the reference layout.</summary>
    Expand,

    /// <summary>One unit stays one pixel.</summary>
    ConstantPixelSize,
}

/// <summary>Says how large the units of a canvas over the screen are.</summary>
public sealed class CanvasScaler : Component
{
    [Cloned] CanvasScaling mode;
    [Cloned] Vector2 referenceSize = new(2160, 1080);

    public CanvasScaling Mode
    {
        get => mode;
        set
        {
            mode = value;
            Fit();
        }
    }

    /// <summary>The layout that the canvas was designed for; wider or higher screens show more around it.</summary>
    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set
        {
            referenceSize = value;
            Fit();
        }
    }

    /// <summary>Pixels a unit.</summary>
    public float Scale =>
        mode == CanvasScaling.ConstantPixelSize ? 1 : Math.Min(Screen.Width / referenceSize.X, Screen.Height / referenceSize.Y);

    private protected override void OnEntered() => Fit();

    void Fit()
    {
        if (Object?.Get<Canvas>() is { IsRunning: true } canvas) canvas.FitScreen();
    }
}
