namespace Varnhold.Skerrywar;

/// <summary>A camera that can be turned, raised and zoomed. What moves it knows no more of it than this.</summary>
public interface ICameraRig
{
    Camera Camera { get; }

    /// <summary>Units of the world from the lower to the upper edge of the picture.</summary>
    float ViewHeight { get; set; }

    /// <summary>Degrees about the vertical.</summary>
    float Yaw { get; set; }

    /// <summary>What it looks at and turns about.</summary>
    Vector3 PanPosition { get; set; }

    /// <summary>The part of the screen in which the island is framed, from (0, 0) to (1, 1).</summary>
    Rect ScreenRect { get; }

    /// <summary>The same while nothing else needs room on the screen.</summary>
    Rect DefaultScreenRect { get; }

    /// <summary>The height follows a target instead of the player.</summary>
    bool HeightLocked { get; }
}
