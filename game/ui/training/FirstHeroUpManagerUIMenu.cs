namespace Varnhold.Skerrywar.UI;

/// <summary>Points at the control that the player should press next in his first training.</summary>
public sealed class FirstHeroUpManagerUIMenu : Component
{
    readonly Label words = Lettering.Name(default);
    SceneObject pointer = null!;

    /// <summary>What is pointed at; none once the player has learnt how it goes.</summary>
    public SceneObject? target { get; private set; }

    /// <summary>Lies over all controls of a screen.</summary>
    public static SceneObject Build()
    {
        var guide = new FirstHeroUpManagerUIMenu();
        var tip = Panels.Tooltip(new() { SizeDelta = new(0, 84), AnchoredPosition = new(0, 70) }, guide.words, RoundedBox.Round);
        guide.pointer = new("Pointer", new RectTransform { SizeDelta = default }) { tip, new SimpleBouncer { period = 1.6f, magnitude = 0.08f } };
        guide.pointer.Active = false;
        return new("Guide", Place.All()) { guide, guide.pointer };
    }

    /// <param name="control">None once there is nothing to point at.</param>
    public void MoveHighlight(SceneObject? control, Words said)
    {
        (target, words.words) = (control, said);
        Follow();
    }

    protected override void OnUpdate() => Follow();

    void Follow()
    {
        pointer.Active = target.Alive() is { ActiveInScene: true };
        if (!pointer.Active) return;
        var place = (RectTransform)target!.Transform;
        pointer.Transform.Position = place.TransformPoint(new(place.Rect.Centre.X, place.Rect.Max.Y, 0));
    }
}
