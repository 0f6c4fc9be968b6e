namespace Varnhold.Skerrywar;

/// <summary>A camera that can be turned, raised and zoomed: all that the components which move it know of it.</summary>
public interface ICameraRig
{
    Camera Camera { get; }

    /// <summary>Units of the world from the lower to the upper edge of the picture.</summary>
    float ViewHeight { get; set; }

    /// <summary>The direction of the view, in degrees about the vertical.</summary>
    float Yaw { get; set; }

    /// <summary>The point that the camera looks at and turns about.</summary>
    Vector3 PanPosition { get; set; }

    /// <summary>The part of the screen in which the island is framed, from (0, 0) to (1, 1).</summary>
    Rect ScreenRect { get; }

    /// <summary>That part of the screen while nothing else needs room there.</summary>
    Rect DefaultScreenRect { get; }

    /// <summary>Whether the height follows a target instead of the player.</summary>
    bool HeightLocked { get; }
}
