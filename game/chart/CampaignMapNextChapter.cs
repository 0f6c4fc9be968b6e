using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The sign at the right end of the chart: how many stars open the next chapter. It is there on the chart of the last open chapter, faint
/// until its last island is held. Behind the very last island lies the open sea.
/// </summary>
public sealed class CampaignMapNextChapter : Component
{
    const float height = 96, star = 44, chevron = 34, gap = 10, rim = 28;

    readonly Label starText = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft);
    readonly CanvasGroup group = new();
    readonly WeakRef<Transform> anchor = new();
    CampaignMapUI mapUI = null!;
    bool leadsToSea, isReached;

    /// <summary>Heard when the player who has held all chapters sails on.</summary>
    public event Action? seaChosen;

    public static CampaignMapNextChapter Build(CampaignMapUI mapUI)
    {
        var sign = new CampaignMapNextChapter { mapUI = mapUI };
        sign.starText.BestFit = false;
        var control = Controls.Control("Next chapter", Place.InMiddle(0, height), new ControlLook(), sign.OnClickNextChapter,
            new SceneObject("Image", Place.All())
            {
                new RowLayout { Padding = new(rim, 0, rim, 0), Spacing = gap, Alignment = new(0.5f, 0.5f) },
                Marks.Icon(new() { SizeDelta = new(star) }, "star"),
                new SceneObject("StarText", new RectTransform()) { sign.starText },
                Marks.Mark(new() { SizeDelta = new(chevron) }, "chevron"),
            });
        control.Add(sign);
        control.Add(sign.group);
        control.Add(new ReadingDirection { keepsSide = true });    // charts aren't mirrored, so the way on lies to the right
        control.Active = false;
        return sign;
    }

    public void Show(Campaign campaign)
    {
        var links = campaign.GetBelow<LinkSpawner>(inactive: true)!;
        anchor.Target = links.Get<LevelSpawner>()!.nextChapterMarker;
        var player = DataManager.Player;
        leadsToSea = campaign.isChapter && campaign.chapter == ChapterInfo.Instance.Count && campaign.levels[^1].isWon;
        Object.Active = leadsToSea || campaign.isChapter && campaign.chapter < ChapterInfo.Instance.Count
            && player is not null && campaign.chapter >= player.unlockedChapterId;
        links.hasNextChapter = Object.Active;
        if (!Object.Active) return;
        var (stars, needed) = leadsToSea ? (0, 0) : (player!.GetTotalStars(), int.Parse(player.GetNextChapterUnlockStars()));
        starText.words = leadsToSea ? "CHART/OPEN_SEA" : Words.Plain($"{stars}/{needed}");
        ((RectTransform)Transform).SizeDelta = new(2 * (rim + gap) + star + starText.PreferredWidth + chevron, height);
        starText.Colour = stars < needed ? Palette.ember : Palette.ink;
        isReached = campaign.levels[^1].isWon;
        Get<ControlLook>()!.leads = isReached && stars >= needed;
        links.isNextChapterOpen = isReached;
    }

    public void OnClickNextChapter()
    {
        if (!mapUI.isTop) return;
        if (leadsToSea) seaChosen?.Invoke();
        else NextChapterUIContainer.instance.OpenMenu();
    }

    protected override void OnLateUpdate()
    {
        group.Alpha = !mapUI.isTop ? 0 : isReached ? 1 : 0.5f;    // the harvest opens behind what belongs to the chart
        if (anchor.Target is not { } place) return;
        var screen = (RectTransform)Object.Parent!.Transform;
        Transform.LocalPosition = screen.ScreenToLocal(mapUI.cameraController.cameraRef.WorldToScreen(place.Position).XY()).WithZ();
        // While the chart doesn't reach so far, the focus would only go out of sight.
        Get<UINavigable>()!.Enabled = isReached || screen.Rect.Contains(Transform.LocalPosition.XY());
    }
}
