using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class MoraleTests
{
    /// <summary>On the border between two moods the bar is white.</summary>
    [Theory]
    [InlineData(100, "f3a32b")]
    [InlineData(60, "ffffff")]
    [InlineData(59.5, "e2921f")]
    [InlineData(9, "b8432f")]
    [InlineData(0, "ffffff")]
    public void Each_mood_has_its_colour(float morale, string colour)
    {
        TablesConfig.LoadAll(Content.Folder);
        Assert.Equal(Colour.Hex(colour), HeroVitalityCell.VitalityColor(morale));
    }

    [Fact]
    public void A_hero_who_falls_before_his_soldiers_looks_so_and_cant_be_chosen()
    {
        using var play = Play.OnIsland(level: 1);
        var squad = (EnglishSquad)SquadSelector.Instance.squads[0];
        var face = Scenes.Every<HeroVitalityIconCell>().First(cell => cell.head.likeness.Equals(Portraits.Of(squad.hero!.id)));
        var button = face.GetBelow<UIClickable>()!;
        Assert.False(button.disabled);
        squad.HeroAgent!.LeaveSquad();    // as from a cliff into the sea
        play.Frames(3);
        Assert.NotEmpty(squad.agents);
        Assert.True(button.disabled);
    }
}
