namespace Varnhold.Skerrywar.UI;

/// <summary>Makes a choice of the sizes that the display offers out of the row beside it.</summary>
public sealed class ResolutionSelectWidgetHelper : Component
{
    /// <summary>On a smaller screen, the menus can't be read.</summary>
    const int minWidth = 1000, minHeight = 700;

    readonly List<(int width, int height)> resolutions = [];

    [NotCloned] public MultiSelectWidget SelectWidget { get; set; } = null!;

    public void Init(Words words)
    {
        SelectWidget = Get<MultiSelectWidget>()!;
        BuildList(Screen.Sizes);
        SelectWidget.Init(words, () => IndexOf(Screen.Width, Screen.Height), Apply);
        Screen.DisplayChanged += FollowDisplay;
    }

    protected override void OnDestroy() => Screen.DisplayChanged -= FollowDisplay;

    void FollowDisplay()
    {
        BuildList(Screen.Sizes);
        SelectWidget.Refresh();
    }

    internal void BuildList(IEnumerable<(int width, int height)> sizes)
    {
        resolutions.Clear();
        resolutions.AddRange(sizes.Where(static size => size.width >= minWidth && size.height >= minHeight).Distinct());
        if (resolutions.Count > 0) SelectWidget?.SetOptions([.. resolutions.Select(FormatResolution)], localized: false);
    }

    public static string FormatResolution((int width, int height) size) => $"{size.width} x {size.height}";

    /// <summary>The number of a size, or of the one that is nearest in width.</summary>
    internal int IndexOf(int width, int height)
    {
        var exact = resolutions.IndexOf((width, height));
        if (exact < 0 && Screen.FullScreen)
            LoggerHelper.Error($"current resolution {width}x{height} does not exist in the list", isShowStack: false);
        return exact >= 0 || resolutions.Count == 0
            ? Math.Max(exact, 0)
            : resolutions.IndexOf(resolutions.MinBy(size => Math.Abs(size.width - width)));
    }

    bool Apply(int index)
    {
        if (index < 0 || index >= resolutions.Count)
        {
            LoggerHelper.Error($"Failed to set resolution #{index} (the display offers {resolutions.Count})", isShowStack: false);
            return false;
        }
        var (width, height) = resolutions[index];
        LoggerHelper.Info($"Setting resolution {FormatResolution(resolutions[index])}");
        Screen.SetSize(width, height);
        return SettingsMenu.Apply(settings => (settings.screenWidth, settings.screenHeight) = (width, height));
    }
}
