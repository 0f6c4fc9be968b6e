using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the seed of a voyage, with which anybody can sail the same map.</summary>
public sealed class SeedDisplay : Component
{
    public Label seedValueText = null!;

    /// <summary>Sets the seed off from the lines and numbers of the chart.</summary>
    readonly TextOutline rim = new() { Width = 7 };

    public static SceneObject Build(RectTransform place)
    {
        var display = new SeedDisplay { seedValueText = Lettering.Plain(default, 28) };
        return new("Seed", place) { display, display.seedValueText, display.rim };
    }

    protected override void OnEnable() => Refresh();

    /// <summary>Shows the seed of the voyage under way, in colours that suit the chart behind it.</summary>
    public void Refresh()
    {
        if (Profile.campaign is not { } campaign) return;
        seedValueText.words = Words.Plain(Format(campaign.seed));
        (seedValueText.Colour, rim.Colour) =
            campaign.lostGame ? (Palette.oldPaper, Palette.ink) : (Colour.Lerp(Palette.sea, Palette.softInk, 0.5f), Palette.sea);
    }

    public static string Format(int seed) => string.Format(CultureInfo.InvariantCulture, "[0x{0:X8}]", seed);
}
