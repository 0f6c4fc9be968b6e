namespace Engine;

/// <summary>What a camera wipes out before it draws.</summary>
public enum CameraClear { Colour, Depth, Nothing }

/// <summary>Draws the world as seen from its object, looking ahead.</summary>
public sealed class Camera : Component
{
    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees, in units.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>The angle from the lower to the upper edge of a perspective camera's picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>The nearest distance that the camera sees. Below 0 an orthographic camera also sees what is behind it.</summary>
    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    /// <summary>The part of the target that it fills, from (0, 0) to (1, 1).</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The part of its picture that it draws, from (0, 0) to (1, 1). All else stays as it was.</summary>
    public Rect Part { get; set; } = new(0, 0, 1, 1);

    /// <summary>Cameras draw in this order, lowest first.</summary>
    public float Order { get; set; }

    /// <summary>A bit for each layer that the camera sees.</summary>
    public int Layers { get; set; } = Layer.AllLayers;

    public CameraClear Clear { get; set; }

    public Colour Background { get; set; } = Colour.Black;

    /// <summary>The texture that the camera paints into; null for the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>A shader that draws everything in place of the materials' own shaders, with the materials' values.</summary>
    public Shader? Replacement { get; set; }

    /// <summary>Whether this is the camera that <see cref="Main"/> gives.</summary>
    public bool IsMain { get; set; }

    /// <summary>While this camera runs, no other one draws: it covers the whole screen.</summary>
    public bool Alone { get; set; }

    /// <summary>Told right before the camera draws: time to set global shader values for this camera alone.</summary>
    public event Action? BeforeDrawing;

    public event Action? AfterDrawing;

    /// <summary>The running camera that shows the game's world.</summary>
    public static Camera? Main => Cameras.Main;

    /// <summary>The camera that draws right now.</summary>
    public static Camera? Drawing { get; private set; }

    Vector2 TargetSize => Vector2.Max(Target?.Size ?? Screen.Size, Vector2.One);

    /// <summary>The pixels of the target that it fills, from its lower left corner.</summary>
    public Rect PixelArea => new(Viewport.Min * TargetSize, Viewport.Size * TargetSize);

    /// <summary>Width by height of the picture.</summary>
    public float Aspect => PixelArea is { Width: > 0, Height: > 0 } area ? area.Width / area.Height : 1;

    public Matrix4x4 View => Maths.View(Transform.Position, Transform.Rotation);

    public Matrix4x4 Projection => Orthographic
        ? Maths.Orthographic(new(new Vector2(-Aspect, -1) * OrthographicSize, new Vector2(Aspect, 1) * OrthographicSize * 2), Near, Far)
        : Maths.Perspective(FieldOfView, Aspect, Near, Far);

    /// <summary>Where a point of the world stands in the picture, (0, 0) to (1, 1), and how far ahead of the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var local = View.TransformPoint(point);
        var half = HalfSizeAt(local.Z);
        return new(local.X / half.X / 2 + 0.5f, local.Y / half.Y / 2 + 0.5f, local.Z);
    }

    /// <param name="point">Its z says how far ahead of the camera.</param>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfSizeAt(point.Z);
        var local = new Vector3((point.X * 2 - 1) * half.X, (point.Y * 2 - 1) * half.Y, point.Z);
        return Transform.Position + Vector3.Transform(local, Transform.Rotation);
    }

    /// <summary>
    /// Where a point of the world stands, in pixels from the lower left corner of the target; z says how far ahead it is.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point) => ViewportToScreen(WorldToViewport(point));

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    public Vector3 ViewportToScreen(Vector3 point) => new(PixelArea.PointAt(point.XY()), point.Z);

    public Vector3 ScreenToViewport(Vector3 point) => new((point.XY() - PixelArea.Min) / Vector2.Max(PixelArea.Size, Vector2.One), point.Z);

    /// <summary>The ray through everything that appears at this point of the picture, from the near plane on.</summary>
    public Ray ViewportRay(Vector2 point)
    {
        var from = ViewportToWorld(new(point, Near));
        return new(from, Orthographic ? Transform.Forward : (from - Transform.Position).Normalised());
    }

    public Ray ScreenRay(Vector2 point) => ViewportRay(ScreenToViewport(new(point, 0)).XY());

    /// <summary>How large a unit of the world appears at a point.</summary>
    public float PixelsPerUnit(Vector3 point) => PixelArea.Height / (2 * Math.Max(HalfSizeAt(View.TransformPoint(point).Z).Y, 1e-5f));

    /// <summary>Half the width and height of what the camera sees at a distance.</summary>
    Vector2 HalfSizeAt(float distance) =>
        new Vector2(Aspect, 1) * (Orthographic ? OrthographicSize : distance * MathF.Tan(FieldOfView * Maths.DegreesToRadians / 2));

    /// <summary>Draws now, also while the camera is disabled.</summary>
    public void Draw()
    {
        var before = Drawing;
        Drawing = this;
        try
        {
            BeforeDrawing?.Invoke();
            Canvases.Refresh();   // canvases in the world; they may have changed if the camera draws outside its turn
            Device.Current?.Draw(this);
            DebugLines.Draw(this);    // before the picture is handed on
            AfterDrawing?.Invoke();
        }
        catch (Exception e) { Log.Exception(e, this); }
        finally { Drawing = before; }
    }

    /// <summary>Draws a picture for others. Listeners aren't told: what they do to the camera's drawings is meant for the screen.</summary>
    public void Draw(RenderTexture picture)
    {
        var own = (Target, BeforeDrawing, AfterDrawing);
        (Target, BeforeDrawing, AfterDrawing) = (picture, null, null);
        Draw();
        (Target, BeforeDrawing, AfterDrawing) = own;
    }

    private protected override void OnEntered() => Cameras.Add(this);

    private protected override void OnLeft() => Cameras.Remove(this);
}
