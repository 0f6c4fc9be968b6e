using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>What developers see of the game's inside, and nobody else.</summary>
public sealed class InsideTests
{
    [Fact]
    public void F4_answers_questions_over_a_battle()
    {
        using var play = Play.OnIsland(0, hasRaiders: true);
        play.Press(Key.F4);
        var menu = UIManager.Instance.GetBelow<InsideMenu>(inactive: true)!;
        Assert.False(menu.isOpen);

        var setting = ConfigReader.Instance.GetOrAddSection(ClientConstants.SETTING);
        setting.Set(ClientConstants.IS_DEBUG, "1");
        try
        {
            play.Press(Key.F4);
            Assert.True(menu.isOpen);
            play.Seconds(0.5);
            var without = play.Picture;
            play.Press(Key.Enter);    // shows the focus
            play.Press(Key.Enter);
            Assert.True(DebugLines.Visible);
            play.Seconds(0.2);
            play.Save("inside/walk");
            Assert.True(play.Picture.Pixels.Zip(without.Pixels).Count(static both => both.First != both.Second) > 1000);
            play.Press(Key.Enter);
            Assert.False(DebugLines.Visible);
            foreach (var name in (string[])["raiders", "distance"])
            {
                play.Press(Key.Down);
                play.Press(Key.Enter);
                play.Seconds(0.2);
                play.Save("inside/" + name);
                play.Press(Key.Enter);
            }
            play.Press(Key.F4);
            Assert.False(menu.isOpen);
        }
        finally
        {
            setting.Set(ClientConstants.IS_DEBUG, "0");
            DebugLines.Visible = false;
        }
    }
}
