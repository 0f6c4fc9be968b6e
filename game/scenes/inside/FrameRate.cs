using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>Tells the frames a second to two places, to see small changes.</summary>
sealed class FrameRate : Component
{
    public required Text text;

    protected override void OnUpdate() => text.Value = (1 / Time.SmoothDelta).ToString("f2", CultureInfo.InvariantCulture);
}
