using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class FadeStateTests : WorldTest
{
    readonly AgentStateRoot root = new(4);
    readonly List<bool> seen = [];

    void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames();
            root.UpdateStates();
        }
    }

    List<bool> Taken()
    {
        var taken = seen.ToList();
        seen.Clear();
        return taken;
    }

    FadeState Fade(bool active = false, bool exclusive = false)
    {
        var fade = new FadeState("Fade", root.rootState, active, exclusive);
        fade.AddVisibleListener(seen.Add);
        Assert.Equal([active], Taken());
        return fade;
    }

    [Fact]
    public void What_is_shown_vanishes_only_when_it_has_faded_out()
    {
        var fade = Fade();
        fade.Activate();
        Assert.Equal([true], Taken());
        Assert.Equal(0, fade.amount);
        Run(10);
        Assert.InRange(fade.amount, 0.8f, 0.99f);
        Run(60);
        Assert.Equal(1, fade.amount);

        fade.Deactivate();
        Run(10);
        Assert.Empty(Taken());
        Assert.InRange(fade.amount, 0.01f, 0.2f);
        Run(60);
        Assert.Equal([false], Taken());
        Assert.Equal(0, fade.amount);
    }

    [Fact]
    public void Coming_back_halfway_turns_the_fade_round()
    {
        var fade = Fade(active: true);
        Assert.Equal(1, fade.amount);
        fade.Deactivate();
        Run(5);
        var halfway = fade.amount;
        fade.Activate();
        Run(1);
        Assert.InRange(fade.amount, halfway, 0.9f);
        Run(100);
        Assert.Equal([true], Taken());
        Assert.Equal(1, fade.amount);
    }

    [Fact]
    public void Exclusive_fades_cross()
    {
        FadeState a = Fade(active: true, exclusive: true), b = Fade(exclusive: true);
        b.Activate();
        Run(5);
        Assert.Equal(1, a.amount + b.amount, 1);
        Assert.False(a.isActive);
    }

    [Fact]
    public void Snapping_ends_a_fade_and_tells_again_when_there_is_none()
    {
        var fade = Fade(active: true);
        fade.Deactivate();
        fade.Snap();
        Assert.Equal(0, fade.amount);
        Assert.Equal([false], Taken());
        fade.Snap();
        Assert.Equal([false], Taken());
        fade.Activate();
        fade.Snap();
        Assert.Equal(1, fade.amount);
        Assert.Equal([true], Taken());
    }

    [Fact]
    public void A_fade_ends_at_once_when_the_state_above_goes_out()
    {
        var screen = new AgentState("Screen", root, active: true);
        var fade = new FadeState("Fade", screen, active: true);
        fade.AddVisibleListener(seen.Add);
        Taken();
        screen.Deactivate();
        Assert.Equal(0, fade.amount);
        Assert.Empty(Taken());
        Assert.False(fade.FadeAnimator.State.isActive);
    }

    sealed class Spot : Graphic
    {
        protected override void Fill(Mesh mesh) { }
    }

    [Fact]
    public void Bound_things_follow()
    {
        var fade = Fade();
        Spot spot = new() { Colour = new(1, 0.5f, 0, 0.3f) }, shade = new();
        var number = -1f;
        scene.Add(new SceneObject("Spot", new RectTransform()) { spot });
        scene.Add(new SceneObject("Shade", new RectTransform()) { shade });
        fade.BindGraphic(spot);
        fade.BindGraphicInverted(shade);
        fade.Bind(null, a => number = a);
        Assert.Equal((false, 0f), (spot.Object.Active, spot.Colour.A));
        Assert.Equal((true, 1f), (shade.Object.Active, shade.Colour.A));

        fade.Activate();
        Run(5);
        Assert.True(spot.Object.Active && shade.Object.Active);
        Assert.True(spot.Colour.Near(new(1, 0.5f, 0, fade.amount)));
        Assert.Equal(1 - fade.amount, shade.Colour.A);
        Assert.Equal(fade.amount, number);
        fade.Snap();
        Assert.False(shade.Object.Active);
    }
}
