namespace Varnhold.Skerrywar.UI;

/// <summary>Dashes from a banner to somebody who could take its place.</summary>
public sealed class LoadoutCurve : Component
{
    /// <summary>How far the dashes run straight on at both ends, in units.</summary>
    const float straight = 46;

    /// <summary>Distance of the first dash from the end of the banner.</summary>
    const float notch = 24;

    SimpleCurve line = null!;

    public static SceneObject Build()
    {
        var line = new SimpleCurve { sprite = Pictures.Named("dash"), width = 7, Colour = Palette.ink, CatchesPointer = false };
        return new("Curve", Place.All()) { line, new LoadoutCurve { line = line } };
    }

    public void Setup(LoadoutUIListBanner source, RectTransform target)
    {
        line.points =
        [
            new(new(1, 0.5f), new(-notch, 0), new(straight, 0), (RectTransform)source.Transform),
            new(new(0, 0.5f), new(-notch / 2, 0), new(straight, 0), target),
        ];
        line.MarkVerticesDirty();
    }
}
