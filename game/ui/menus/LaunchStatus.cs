namespace Varnhold.Skerrywar.UI;

/// <summary>Tells at the title what has to be done before the player can sail, how far it is, and lets him do without it.</summary>
public sealed class LaunchStatus : Component
{
    Label words = null!;
    ScaleBar bar = null!;
    SceneObject strip = null!;

    /// <summary>The button that has to wait meanwhile.</summary>
    UIClickable start = null!;

    Action whenGone = null!;

    /// <param name="whenGone">Called when there is nothing more to tell, since the focus may have been here.</param>
    public static SceneObject Build(RectTransform place, UIClickable start, Action whenGone)
    {
        var width = place.SizeDelta.X;
        var status = new LaunchStatus { start = start, whenGone = whenGone, words = Lettering.Plain(default, 40, Palette.ink) };
        var bar = Marks.Bar(Place.At(0, 68, width - 128, 24), 0, parts: 1);
        status.bar = bar.Get<ScaleBar>()!;
        status.strip = new("Strip", Place.All())
        {
            new SceneObject("Words", Place.At(0, 0, width - 128, 56)) { status.words }, bar,
            Controls.Disc("Leave", Place.At(width - 96, 8, 88, 88), "cross", static () => LoginHub.LeaveLoading?.Invoke())
                .WithPadButton(UIAction.Secondary),
        };
        status.strip.Active = false;
        return new("Status", place) { status, status.strip };
    }

    protected override void OnCreate() => (LoginHub.ShowLoadingStatus, LoginHub.SetLoadingProgress) = (Show, Fill);

    protected override void OnDestroy()
    {
        if (LoginHub.ShowLoadingStatus?.Target == this) (LoginHub.ShowLoadingStatus, LoginHub.SetLoadingProgress) = (null, null);
    }

    void Show(string text)
    {
        var wasThere = strip.Active;
        strip.Active = start.disabled = text != "";
        if (wasThere && !strip.Active) whenGone();
        bar.Object.Active = false;
        words.words = Words.Plain(text);
    }

    void Fill(float amount)
    {
        bar.Object.Active = true;
        bar.Amount = amount;
    }
}
