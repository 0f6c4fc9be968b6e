namespace Varnhold.Skerrywar.UI;

/// <summary>A hand on the control that the player should press next in his first training, with a few words where they help.</summary>
public sealed class FirstHeroUpManagerUIMenu : Component
{
    const float hand = 110, above = 70, edge = 24;

    /// <summary>The finger's tip in the picture.</summary>
    static readonly Vector2 finger = new(0.41f, 0.9f);

    readonly Label words = Lettering.Name(default);
    RectTransform tooltip = null!, tip = null!;
    SceneObject pointer = null!;

    /// <summary>What is pointed at; none once the player has learnt how it goes.</summary>
    public SceneObject? target { get; private set; }

    /// <summary>Lies over all controls of a screen.</summary>
    public static SceneObject Build()
    {
        var guide = new FirstHeroUpManagerUIMenu();
        var said = Panels.Tooltip(new() { SizeDelta = new(0, 84) }, guide.words, RoundedBox.Round);
        (guide.tooltip, guide.tip) = ((RectTransform)said.Transform, (RectTransform)said.Child("Tip")!.Transform);
        guide.pointer = new("Pointer", new RectTransform { SizeDelta = default })
        {
            said,
            new SceneObject("Hand", new RectTransform { Pivot = finger, SizeDelta = new(hand) })
            {
                new Picture { Sprite = Pictures.Named("hand") }, new SimpleBouncer { period = 1.2f, magnitude = 0.16f },
            },
        };
        guide.pointer.Active = false;
        return new("Guide", Place.All()) { guide, guide.pointer };
    }

    /// <param name="control">None once there is nothing to point at.</param>
    public void MoveHighlight(SceneObject? control, Words said = default)
    {
        (target, words.words) = (control, said);
        tooltip.Object.Active = said.text is not null;
        Follow();
    }

    protected override void OnUpdate() => Follow();

    void Follow()
    {
        pointer.Active = target.Alive() is { ActiveInScene: true };
        if (!pointer.Active) return;
        var place = (RectTransform)target!.Transform;
        pointer.Transform.Position = place.TransformPoint(place.Rect.Centre.WithZ());
        // The hand lies below the control, as far as the screen reaches, so that it covers neither a picture nor a price.
        var (screen, middle) = (((RectTransform)Transform).Rect, pointer.Transform.LocalPosition);
        var low = Math.Max(middle.Y - place.Size.Y / 2, screen.Y + finger.Y * hand);
        pointer.Transform.LocalPosition = middle with { Y = low };
        // The words keep inside the screen, and their tip over the control.
        var half = tooltip.Size.X / 2 + edge;
        var aside = Math.Clamp(middle.X, screen.X + half, Math.Max(screen.X + half, screen.Max.X - half)) - middle.X;
        tooltip.AnchoredPosition = new(aside, middle.Y - low + place.Size.Y / 2 + above);
        tip.AnchoredPosition = new(-aside, 0);
    }
}
