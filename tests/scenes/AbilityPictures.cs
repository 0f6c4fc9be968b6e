using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>A squad's banner and its abilities, from choosing to effect, for people to look at: <c>artifacts/ability-….png</c>.</summary>
public sealed class AbilityPictures
{
    [Fact]
    public void From_the_choice_to_the_effect()
    {
        using var play = Play.OnIsland(level: 2);
        Screen.SetSize(1280, 640);
        play.Frames(3);
        play.Press(Key.Digit1);
        foreach (var moment in (ReadOnlySpan<int>)[8, 16, 30, 60])
        {
            play.Frames(moment == 8 ? 8 : moment / 2);
            play.Save($"ability-banner-{moment}");
        }
    }
}
