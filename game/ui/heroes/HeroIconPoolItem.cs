using Qel.Pools;

namespace Varnhold.Skerrywar.UI;

/// <summary>A hero's face in a round frame, with the mark of his class. All of it follows the size of its rectangle.</summary>
public sealed class HeroIconPoolItem : Component, IPoolable
{
    /// <summary>Share of the frame's width that the mark takes. On a small frame it needs more to be read.</summary>
    const float markSize = 0.3f, smallMarkSize = 0.42f, smallFrame = 110;

    /// <summary>Share of the mark's disc that the picture on it takes.</summary>
    const float pictureSize = 0.62f;

    public Portrait head = null!;
    public Image classIcon = null!;

    /// <summary>A portrait that shows nobody until <see cref="Setup(HarbingerData?)"/>.</summary>
    public static SceneObject Build(RectTransform place)
    {
        var frame = Portrait.Disc(place, default);
        var size = place.SizeDelta.X < smallFrame ? smallMarkSize : markSize;
        var mark = new Picture { Colour = Palette.paper, CatchesPointer = false };
        frame.Add(new SceneObject("ClassIcon", Part(0, size))
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.ink, Line = 3, LineColour = Palette.paper,
                CatchesPointer = false },
            new SceneObject("Mark", Part((1 - pictureSize) / 2, (1 + pictureSize) / 2)) { mark },
        });
        frame.Add(new HeroIconPoolItem { head = frame.GetBelow<Portrait>(inactive: true)!, classIcon = mark });
        return frame;

        static RectTransform Part(float from, float to) => new() { AnchorMin = new(from), AnchorMax = new(to), SizeDelta = Vector2.Zero };
    }

    /// <summary>Shows a hero. Without one it keeps whom it showed.</summary>
    public void Setup(HarbingerData? hero)
    {
        if (hero is null) return;
        head.likeness = Portraits.Of(hero.Id);
        SetMark(hero.classIcon);
    }

    /// <summary>Shows a hero. The fallen are shown as they are remembered.</summary>
    public void Setup(HeroDefinition hero)
    {
        head.Show(hero, hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Memorial);
        SetMark(hero.harbinger?.classIcon ?? "");
    }

    /// <param name="mark">The picture of the hero's class, if he has one.</param>
    void SetMark(string mark)
    {
        var hasMark = !string.IsNullOrEmpty(mark);
        classIcon.Object.Parent!.Active = hasMark;
        if (hasMark) classIcon.Sprite = Pictures.Named(mark);
        Object.Active = true;
    }

    public void OnRemoved() { }

    public void OnReturned() { }
}
