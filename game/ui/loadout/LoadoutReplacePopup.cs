namespace Varnhold.Skerrywar.UI;

/// <summary>Who could take a place in the line-up: a column beside its banner, or several. Dashes tie the first one to it.</summary>
public sealed class LoadoutReplacePopup : UIScreen
{
    const float left = 868, top = 172, bottom = 880, gap = 28;

    /// <summary>The highest place below the notice for those who rest. On tall screens that stands elsewhere.</summary>
    const float belowNotice = 272;

    const float step = LoadoutReplaceEntry.height + gap;

    /// <summary>Entries in a column. Tall screens have room below it and none beside it.</summary>
    const int usualMost = 5, tallMost = 11;

    const string fatiguedHeroWarningTerm = "LOADOUT/RESTS", fatiguedHeroLeftIcon = "clock";
    static readonly AudioEventReference fatiguedSound = "UI/InGame/CommandersFatigued", deselectSound = "UI/InGame/UnitDeselect";

    Rows<LoadoutReplaceEntry> entries = null!;
    LoadoutUIListBanner? target;

    /// <summary>Says why some can't be chosen, for as long as they are listed.</summary>
    Notice? fatigueNotice;

    public static SceneObject Build()
    {
        var list = new SceneObject("List", Place.All());
        var popup = new LoadoutReplacePopup();
        popup.entries = new(list, () => LoadoutReplaceEntry.Build(popup.OnEntryClicked, popup.Refuse));
        var screen = Screens.Open("Who could come", Place.Band(), popup, list);
        screen.Add(new TallPlace(LoadoutUI.TallPlaces()));
        return screen;
    }

    /// <summary>Shows who could take a place. Asked twice for the same one, it closes.</summary>
    public void ShowFor(LoadoutUIListBanner banner, IEnumerable<HeroDefinition> heroes)
    {
        if (isOpen && target == banner)
        {
            OnBack();
            return;
        }
        target?.button.selected = false;
        target = banner;
        banner.button.selected = true;
        HeroDefinition?[] choices = banner.hero is null ? [.. heroes] : [.. heroes, null];
        var place = (RectTransform)banner.Transform;
        var most = TallPlace.isNeeded ? tallMost : usualMost;
        var height = Math.Min(choices.Length, most) * step - gap;
        var isAnyTired = choices.Any(static hero => hero is { CanFight: false });
        var highest = isAnyTired && !TallPlace.isNeeded ? belowNotice : top;
        var first = Math.Clamp(-place.AnchoredPosition.Y - height / 2, highest, Math.Max(highest, bottom - height));
        var count = 0;
        entries.Show(choices, static hero => hero?.id ?? 0, (entry, hero) =>
        {
            var (column, row) = (count / most, count % most);
            count++;
            var spot = (RectTransform)entry.Transform;
            spot.AnchoredPosition = new(
                left + column * (LoadoutReplaceEntry.width + gap) + LoadoutReplaceEntry.width / 2,
                -(first + row * step + LoadoutReplaceEntry.height / 2));
            entry.Show(hero);
            entry.curve.Object.Active = column == 0;
            entry.curve.Setup(banner, spot);
        });
        if (isOpen) return;
        OpenMenu();
        if (!isAnyTired) return;
        fatigueNotice = IslandUIManager.Current.NotificationManager.Show(fatiguedHeroWarningTerm,
            IslandUINotification.NotificationKind.Tutorial, leftIcon: Pictures.Named(fatiguedHeroLeftIcon), areMarks: true);
        AudioEventWrapper.PostEvent(fatiguedSound);
    }

    void OnEntryClicked(LoadoutReplaceEntry entry)
    {
        var banner = target!;
        CloseMenu();
        banner.SetHero(entry.hero);
        if (entry.hero is { } hero) banner.Greet(hero);
        else AudioEventWrapper.PostEvent(deselectSound);
    }

    /// <summary>Draws the eye to why somebody can't come.</summary>
    void Refuse(LoadoutReplaceEntry entry)
    {
        const float shade = 0.4f;
        fatigueNotice?.FlashHighlight(Colour.Lerp(entry.hero!.color, Colour.Black, shade));
    }

    public override void CloseMenu()
    {
        target?.button.selected = false;
        target = null;
        fatigueNotice?.Close();
        fatigueNotice = null;
        base.CloseMenu();
    }
}
