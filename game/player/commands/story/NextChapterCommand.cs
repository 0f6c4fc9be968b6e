using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Opens a chapter.</summary>
public sealed class NextChapterCommand(int chapterId)
    : ReplyCommand<GetNextChapterResponse>("story.GoToNetChapter", new GetNextChapterRequest { ChapterID = chapterId })
{
    protected override void Apply(GetNextChapterResponse reply)
    {
        if (DataManager.Player is not { } player) return;
        player.SetUnlockedChapterId(reply.ChapterID);
        foreach (var chapter in player.GetChapters()) chapter.Refresh();
    }
}
