using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>What the player sees of each wait, and that none lasts for ever.</summary>
public sealed class LoadingTests : MenuTest
{
    readonly LoadingManager loading = new();
    readonly LoadingScreen screen;

    public LoadingTests()
    {
        canvas.Add(new SceneObject("Game", new RectTransform().Fill())
        {
            new GameSetup(), loading, MessageBoxManagerUIMenu.Build(), LoadingScreen.Build(),
        });
        screen = LoadingScreen.instance;
    }

    bool Sees(string part) => screen.Object.ActiveInScene && screen.Object.Child(part)!.Active;

    [Fact]
    public void A_small_wait_shows_only_after_its_delay()
    {
        var id = loading.PushRequest(LoadingReason.MSG, 0.4f);
        Frames(20);
        Assert.False(Sees("Small"));
        Assert.True(manager.isCovered);
        Frames(10);
        Assert.True(Sees("Small"));
        loading.RemoveRequest(id);
        Frames(12);
        Assert.False(Sees("Small") || manager.isCovered || screen.Object.Active);

        id = loading.PushRequest(LoadingReason.MSG, 0.4f);
        loading.RemoveRequest(id);
        Frames(40);
        Assert.False(Sees("Small"));
    }

    [Fact]
    public void A_change_of_scenes_goes_first_and_its_picture_does_not_stay()
    {
        var small = loading.PushRequest(LoadingReason.MSG, 0f);
        var big = loading.PushRequest(LoadingReason.CHANGE_SCENE);
        Frames(30);
        Assert.True(Sees("Big") && !Sees("Small"));
        foreach (var (caption, text) in new[] { ("GENERATING_ISLAND", "An island rises"), ("PREP_ISLAND", "Lighting the hearths") })
        {
            LoadingManager.Describe("LOAD_SCREEN/" + caption);
            Assert.Equal(text, screen.Object.Child("Big/Caption/Words")!.Get<Label>()!.Value);
        }
        loading.RemoveRequest(small);
        loading.RemoveRequest(big);
        Frames(5);
        Assert.Equal(LoadingScreenState.BIG_LOADING_END, screen.GetState());
        small = loading.PushRequest(LoadingReason.MSG, 0f);    // while the large one still fades
        Frames(12);
        Assert.True(Sees("Small") && !Sees("Big"));
        loading.RemoveRequest(small);
        Frames(60);
        Assert.Equal((LoadingScreenState.NOT_ACTIVE, false), (screen.GetState(), screen.Object.Active));
    }

    [Fact]
    public void A_new_scene_can_be_seen_while_an_answer_is_still_to_come()
    {
        var big = loading.PushRequest(LoadingReason.CHANGE_SCENE);
        var small = loading.PushRequest(LoadingReason.MSG, 0f);
        Frames(40);
        loading.RemoveRequest(big);
        Assert.Equal(LoadingScreenState.BIG_LOADING_END, screen.GetState());
        Frames(60);
        Assert.True(Sees("Small") && !Sees("Big") && manager.isCovered);
        loading.RemoveRequest(small);
        Frames(20);
        Assert.Equal((LoadingScreenState.NOT_ACTIVE, false), (screen.GetState(), screen.Object.Active));
    }

    [Fact]
    public void What_was_there_before_fades_and_does_not_come_back()
    {
        var wait = loading.PushRequest(LoadingReason.CHANGE_SCENE);
        Frames(40);
        loading.RemoveRequest(wait);
        var picture = screen.Object.Child("Big/Before")!.Get<RawImage>()!;
        var seen = 1f;
        for (; screen.GetState() != LoadingScreenState.NOT_ACTIVE; Frames())
        {
            Assert.InRange(picture.Colour.A, 0, seen);
            seen = picture.Colour.A;
        }
        Assert.InRange(seen, 0, 0.1f);
    }

    [Fact]
    public void Steps_take_a_frame_each_and_a_failure_ends_the_wait_with_a_word()
    {
        var log = new List<string>();
        loading.RunSteps(LoadingReason.CHANGE_SCENE, [Steps(2), null, Steps(1)], () => log.Add("done"));
        Frames(2);
        Assert.Equal(["2", "1"], log);
        Frames(4);
        Assert.Equal(["2", "1", "1", "done"], log);

        loading.RunSteps(LoadingReason.CHANGE_SCENE, [Steps(-1), Steps(1)], () => log.Add("never"));
        Frames(60);
        Assert.Single(TakeExceptions());
        Assert.Empty(loading.Requests);
        Assert.True(MessageBoxManagerUIMenu.instance.isOpen);
        Assert.Equal(4, log.Count);

        IEnumerator Steps(int count)
        {
            if (count < 0) throw new InvalidOperationException("No such island");
            for (; count > 0; count--)
            {
                log.Add($"{count}");
                yield return null;
            }
        }
    }
}
