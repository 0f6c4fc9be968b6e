namespace Tests.Engine.Animation;

public sealed class TweenTests : WorldTest
{
    readonly Transform icon;

    public TweenTests() => icon = scene.Add(new SceneObject("icon")).Transform;

    /// <summary>The heights seen in so many frames of a tenth of a second, the start among them.</summary>
    float[] Heights(int frames) =>
        [.. Enumerable.Range(0, frames).Select(_ =>
        {
            Frames(1, 0.1);
            return MathF.Round(icon.LocalPosition.Y, 2);
        })];

    [Fact]
    public void It_waits_starts_from_the_value_of_then_and_arrives_exactly()
    {
        var tween = icon.MoveYTo(3, 0.2f).After(0.2f).Ease(Ease.Linear);
        icon.LocalPosition = new(7, 1, 0);
        Assert.Equal([1, 1, 1, 2, 3], Heights(5));
        Assert.True(tween.Done);
        icon.LocalPosition = Vector3.Zero;
        Assert.Equal([0], Heights(1));
    }

    [Fact]
    public void It_goes_back_and_forth_starts_over_jumps_and_stops()
    {
        icon.MoveYTo(2, 0.2f).Ease(Ease.Linear).BackAndForth(1);
        Assert.Equal([0, 1, 2, 1, 0, 0], Heights(6));
        var endless = icon.MoveYTo(2, 0.2f).Ease(Ease.Linear).BackAndForth();
        Assert.Equal([0, 1, 2, 1, 0, 1, 2], Heights(7));
        endless.JumpTo(0);
        Assert.Equal([1], Heights(1));
        endless.Stop();
        Assert.Equal([1, 1], Heights(2));
        icon.LocalPosition = Vector3.Zero;
        icon.MoveYTo(5, 0.25f).Ease(Ease.Linear).Endlessly();
        Assert.Equal([0, 2, 4, 1, 3], Heights(5));
    }

    [Fact]
    public void A_part_of_the_interface_fades_while_the_game_is_paused()
    {
        var tip = new CanvasGroup();
        scene.Add(new("tip", new RectTransform()) { tip });
        Time.Scale = 0;
        tip.FadeTo(0, 0.2f).Ease(Ease.Linear).InRealTime();
        Frames(2, 0.1);
        Assert.Equal(0.5f, tip.Alpha, 0.001f);
        Frames(1, 0.1);
        Assert.Equal(0, tip.Alpha);
    }

    [Fact]
    public void One_follows_another_and_routines_can_wait_for_them()
    {
        var log = new List<string>();
        icon.ScaleTo(new(2), 0.1f).Then(() => icon.ScaleTo(Vector3.One, 0.1f).Then(() => log.Add($"back {icon.LocalScale.X}")));
        icon.StartRoutine(Wait());
        Frames(5, 0.1);
        Assert.Equal(["turned", "back 1"], log);

        IEnumerator Wait()
        {
            yield return icon.TurnBy(-90, 0.1f);
            Assert.Equal(new Vector3(0, -1, 0), Vector3.Round(icon.Right));
            log.Add("turned");
        }
    }

    [Fact]
    public void It_ends_with_its_component_and_not_with_a_switch()
    {
        var arrived = 0;
        icon.MoveYTo(1, 0.2f).Then(() => arrived++);
        icon.Object.Active = false;
        Frames(3, 0.1);
        Assert.Equal(1, arrived);
        var cut = icon.MoveYTo(5, 0.2f).Then(() => arrived++);
        Frames(1, 0.1);
        icon.Object.Destroy();
        Frames(3, 0.1);
        Assert.Equal((1, true, 1f), (arrived, cut.Done, icon.LocalPosition.Y));
    }

    [Fact]
    public void In_real_time_it_does_not_mind_a_pause()
    {
        Time.Scale = 0;
        icon.MoveYTo(1, 0.2f).InRealTime();
        icon.ScaleTo(Vector3.Zero, 0.2f);
        Frames(4, 0.1);
        Assert.Equal((1f, 1f), (icon.LocalPosition.Y, icon.LocalScale.X));
    }

    [Fact]
    public void A_failing_one_is_logged_and_ends()
    {
        icon.MoveYTo(1, 0).Then(() => throw new InvalidOperationException("torn"));
        icon.ScaleTo(new(2), 0);
        Frames(2);
        Assert.Contains("icon (Transform)", Assert.Single(TakeExceptions()));
        Assert.Equal(2, icon.LocalScale.X);
    }
}
