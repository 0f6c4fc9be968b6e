namespace Varnhold.Skerrywar;

/// <summary>Common calculations for camera rigs. Their zoom is set by the width of the view, since islands are wider than high.</summary>
public static class CameraRigMath
{
    /// <summary>
    /// The widest picture in which the island is framed. Wider windows show more of the sea beside the island, rather than less of the
    /// island.
    /// </summary>
    const float widestAspect = 16 / 9f;

    extension(ICameraRig rig)
    {
        /// <summary>
        /// Whether there is a picture. A minimised window has none: its aspect is of no use, and widths made from it would stay wrong for
        /// good.
        /// </summary>
        public bool HasPicture => Screen.Width > 0 && Screen.Height > 0;

        /// <summary>Width by height of the part of the picture in which the island is framed.</summary>
        public float Aspect => Math.Min(rig.Camera.Aspect, widestAspect);

        public float GetViewWidth() => rig.ViewHeight * rig.Aspect;

        public void SetViewWidth(float width) => rig.ViewHeight = width / rig.Aspect;

        /// <summary>How far the camera looks down, in degrees.</summary>
        public float GetPitch() => rig.Camera.Transform.Euler.X;

        /// <summary>
        /// The way in the world that leads as <paramref name="direction"/> does on the screen: x to the right, z away from the camera.
        /// </summary>
        public Vector3 GroundRelative(Vector3 direction) =>
            Vector3.Transform(direction, Maths.LookRotation(rig.Camera.Transform.Forward.Flatten()));

        public void PanBy(Vector3 way) => rig.PanPosition += way;

        public void YawBy(float degrees) => rig.Yaw += degrees;
    }
}
