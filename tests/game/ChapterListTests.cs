using Google.Protobuf.WellKnownTypes;
using Qel.UISystem;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>From one chapter's chart to another's.</summary>
public sealed class ChapterListTests
{
    [Fact]
    public void The_list_leads_to_every_open_chapter()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.OpenChart();
        var player = DataManager.Player!;
        player.UpdateLevels(Enumerable.Range(1, 10)
            .Select(static level => new StoryInfo { StoryId = level, IsWin = true, Star = { 1, 1, level % 2 } }));
        player.SetUnlockedChapterId(2);
        DataManager.changes++;
        play.Seconds(2);
        play.Save("chapters/chart");

        var list = ChapterContainerUIMenu.instance;
        list.OpenMenu();
        play.Seconds(1.5);
        play.Save("chapters/list");
        Assert.Equal(1, list.selected?.chapter.chapterId);
        list.CloseMenu();
        list.OpenMenu();
        play.Seconds(1);
        Assert.Equal(1, list.selected?.chapter.chapterId);
        var cards = list.Object.AllBelow<ChapterScrollItem>().OrderBy(static card => card.chapter.chapterId).ToList();
        cards[2].Object.Child("Enter")!.Get<UIClickable>()!.OnClick();     // still closed
        Assert.True(list.isOpen);
        cards[1].Object.Child("Enter")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(static () => CampaignManager.Instance.GetCampaign() is { chapter: 2 } && FogVeil.amount == 0);
        play.Seconds(1);
        play.Save("chapters/second");
        list.OpenMenu();
        play.Seconds(1);
        foreach (var (key, chapter) in ((Key, int)[])[(Key.Up, 2), (Key.PageUp, 1), (Key.PageDown, 2), (Key.Right, 3), (Key.Left, 2)])
        {
            play.Press(key);
            Assert.Equal(chapter, list.selected!.chapter.chapterId);
            Assert.Same(list.selected, (list.focus as Component)!.GetAbove<ChapterScrollItem>());
            play.Seconds(1);
        }
        list.CloseMenu();
        NextChapterUIContainer.instance.OpenMenu();
        play.Seconds(1);
        play.Save("chapters/next");
    }

    [Fact]
    public void Who_has_left_the_question_for_the_next_chapter_stays_where_he_is()
    {
        using var play = new Play("--size", "480x240") { isHidden = true };
        play.OpenChart();
        var player = DataManager.Player!;
        player.UpdateLevels(Enumerable.Range(1, 30).Select(static level =>
            new StoryInfo { StoryId = level, IsWin = true, Star = { 1, 1, 1 } }));
        var question = NextChapterUIContainer.instance;
        question.OpenMenu();
        question.GetBelow<UIClickable>()!.OnClick();
        var asked = Enumerable.Range(1, 10_000).Last(CommandManager.Instance.IsPending);
        question.CloseMenu();
        Assert.True(CommandManager.Instance.OnResponse("story.GoToNetChapter",
            new() { SeqId = asked, Status = true, Detail = Any.Pack(new GetNextChapterResponse { ChapterID = 2 }) }));
        Assert.Equal((1, 2), (player.currentChapterId, player.unlockedChapterId));
        Assert.False(LoadingManager.Instance.IsChangingScene);
    }
}
