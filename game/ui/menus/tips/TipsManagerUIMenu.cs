namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Says in a few words what became of a press: each line slides into its place, rises and fades, whatever is open or paused. Any number of
/// them is seen at once.
/// </summary>
/// <remarks>No key and no pointer ever comes here, so it is no menu that could be on top.</remarks>
public sealed class TipsManagerUIMenu : Singleton<TipsManagerUIMenu>, IGameSetup
{
    TipsManagerContentInfo contentExample = null!;
    ElementPool<TipsManagerContentInfo> contentPool = null!;

    public static SceneObject Build()
    {
        var example = TipsManagerContentInfo.Build();
        return new("Notices", Place.All())
        {
            new TipsManagerUIMenu { contentExample = example.Get<TipsManagerContentInfo>()! }, example,
        };
    }

    public void OnGameAwake()
    {
        contentPool = new(contentExample);
        LoginHub.ShowNotice = ShowTerm;
    }

    protected override void OnDestroy()
    {
        if (LoginHub.ShowNotice == ShowTerm) LoginHub.ShowNotice = null;
    }

    void ShowTerm(string term, NoticeStyle style) => ShowTip(term, style);

    public void ShowTip(Words words, NoticeStyle style = NoticeStyle.Normal)
    {
        Object.SiblingIndex = int.MaxValue;    // over the messages that are open
        var line = contentPool.Get();
        line.Object.SiblingIndex = int.MaxValue;    // over older ones, which may still stand there
        line.SetContent(words, style);
    }
}
