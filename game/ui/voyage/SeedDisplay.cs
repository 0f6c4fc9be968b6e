using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the seed of a voyage, with which anybody can sail the same map.</summary>
public sealed class SeedDisplay : Component
{
    public Label seedValueText = null!;

    public static SceneObject Build(RectTransform place)
    {
        var display = new SeedDisplay { seedValueText = Lettering.Plain(default, Lettering.note, Palette.softInk) };
        return new("Seed", place) { display, display.seedValueText };
    }

    protected override void OnEnable()
    {
        if (Profile.campaign is { } campaign) seedValueText.words = Words.Plain(Format(campaign.seed));
    }

    public static string Format(int seed) => string.Format(CultureInfo.InvariantCulture, "[0x{0:X8}]", seed);
}
