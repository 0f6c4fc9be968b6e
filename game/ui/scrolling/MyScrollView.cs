namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a strip of pages stop only where a page fills the window. Marks at its sides say where there is more.</summary>
public sealed class MyScrollView : Component, IDragStart, IDragEnd
{
    /// <summary>How quickly the strip glides to its page, a second.</summary>
    const float easing = 15;

    // Set by the scene

    public ScrollView scrollView = null!;
    public SceneObject m_leftImage = null!, m_rightImage = null!;

    float dragStart;
    bool dragging, pagingEnabled = true;

    /// <summary>Where the strip glides to: 0 is its first page, 1 its last.</summary>
    public float target { get; private set; }

    /// <summary>The number of pages, less one.</summary>
    int lastPage
    {
        get
        {
            var count = 0;
            foreach (var page in scrollView.Content!.Object.Children)
                if (page.Active) count++;
            return Math.Max(count - 1, 1);
        }
    }

    public void GoTo(float position)
    {
        dragging = false;
        if (!pagingEnabled) return;
        target = position;
        ShowMarks();
    }

    /// <summary>Goes on by a number of pages, or back.</summary>
    public void Turn(int pages) => GoTo(Math.Clamp(target + pages / (float)lastPage, 0, 1));

    /// <summary>Begins with the first page. Without paging there is only that one.</summary>
    public void SetPagingEnabled(bool enabled)
    {
        scrollView.Horizontal = pagingEnabled = enabled;
        SetPosition(target = 0);
        ShowMarks();
    }

    public void SetPosition(float position) => scrollView.HorizontalPosition = position;

    void ShowMarks()
    {
        m_leftImage.Active = pagingEnabled && target != 0;
        m_rightImage.Active = pagingEnabled && target != 1;
    }

    protected override void OnUpdate()
    {
        if (!dragging && pagingEnabled) SetPosition(Maths.Lerp(scrollView.HorizontalPosition, target,
            Math.Min(Time.RealDelta * easing, 1)));
    }

    public void OnDragStart(PointerEvent e) => (dragging, dragStart) = (true, scrollView.HorizontalPosition);

    /// <summary>Settles on the next page in the direction of the drag.</summary>
    public void OnDragEnd(PointerEvent e)
    {
        dragging = false;
        var position = scrollView.HorizontalPosition * lastPage;
        if (!pagingEnabled || position >= lastPage) return;
        var page = Math.Max((int)MathF.Floor(position), 0);
        GoTo((position < dragStart * lastPage ? page : page + 1) / (float)lastPage);
    }

    protected override void OnEnable() => ShowMarks();

    protected override void OnDisable() => SetPosition(target = 0);
}
