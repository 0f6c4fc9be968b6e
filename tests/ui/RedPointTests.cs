using Tests.Player;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class RedPointTests : PlayerTest
{
    readonly RedPointSystem dots = new();
    readonly SceneObject crew = new("Crew"), eiraDot = new("Eira"), torvaldDot = new("Torvald");

    public RedPointTests()
    {
        scene.Add(new SceneObject("Dots") { dots, crew, eiraDot, torvaldDot });
        dots.Register(RedPointSlot.MainUIStrengthBtn, crew);
        dots.Register(RedPointSlot.HeroUIHandBookBtn, eiraDot, RedPointSlot.MainUIStrengthBtn, id: eira);
        dots.Register(RedPointSlot.HeroUIHandBookBtn, torvaldDot, RedPointSlot.MainUIStrengthBtn, id: torvald);
    }

    [Fact]
    public void Dots_follow_what_the_server_says_and_light_those_that_lead_to_them()
    {
        dots.Watch(RedPointCondition.HasHeroCanCombine, RedPointSlot.HeroUIHandBookBtn, static id => Player.GetGold().count >= 100 * id,
            eira);
        dots.Watch(RedPointCondition.HasHeroCanCombine, RedPointSlot.HeroUIHandBookBtn, static id => Player.GetGold().count >= 100 * id,
            torvald);
        AssertLit(true, false);
        Player.SetAttribute(PlayerChangeKind.Gold, 0);
        DataManager.changes++;
        Frames();
        AssertLit(false, false);
        Player.SetAttribute(PlayerChangeKind.Gold, 900);
        dots.Evaluate(RedPointCondition.HasHeroCanCombine, torvald);
        AssertLit(false, true);

        // A dot that is gone doesn't keep others lit
        dots.Unregister(RedPointSlot.HeroUIHandBookBtn, torvald);
        Assert.False(crew.Active);

        void AssertLit(bool first, bool second) =>
            Assert.Equal((first, second, first || second), (eiraDot.Active, torvaldDot.Active, crew.Active));
    }

    /// <summary>The same question of a screen that opens again takes the place of the old one.</summary>
    [Fact]
    public void A_button_that_comes_back_shows_the_present_state()
    {
        for (var now = 0; now < 2; now++)
        {
            var isNew = now == 0;
            dots.Watch(RedPointCondition.HasNewUnreadMail, RedPointSlot.MainUIStrengthBtn, () => isNew);
            Assert.Equal(isNew, crew.Active);
        }
        dots.Watch(RedPointCondition.HasSignInRewardCanGet, RedPointSlot.MainUIStrengthBtn, static () => true);
        var again = new SceneObject("Crew");
        dots.Register(RedPointSlot.MainUIStrengthBtn, again);
        Assert.True(again.Active);
    }
}
