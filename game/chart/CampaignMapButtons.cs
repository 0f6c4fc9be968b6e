namespace Varnhold.Skerrywar.UI;

/// <summary>The buttons at the edges of the chart, which come and go together.</summary>
public sealed class CampaignMapButtons : Component
{
    /// <summary>The height of the pivot while the buttons are hidden.</summary>
    public float hiddenPivotPos = 0.1f;

    readonly AgentStateRoot stateRoot = new(4);
    FadeState visibility = null!;

    public void OnGameAwake()
    {
        visibility = new("visibility", stateRoot.rootState, active: true);
        var (rect, group) = ((RectTransform)Transform, Get<CanvasGroup>()!);
        visibility.Bind(on => Object.Active = on, t =>
        {
            group.Alpha = t;
            rect.AnchoredPosition = new(0, (1 - t) * hiddenPivotPos * rect.Rect.Height);
        });
        visibility.AddActiveChangedListener(on => group.Interactable = group.BlocksPointer = on);
    }

    public void SetShown(bool shown, bool instant)
    {
        visibility.SetActive(shown);
        if (instant) visibility.Snap();
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();
}
