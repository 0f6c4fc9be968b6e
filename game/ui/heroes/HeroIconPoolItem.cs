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
    public RarityFrame rarity = null!;

    /// <summary>A portrait that shows nobody until <see cref="Setup"/>.</summary>
    public static SceneObject Build(RectTransform place)
    {
        var (frame, rarity) = (Portrait.Disc(place, default), RarityFrame.Build());
        frame.Add(rarity);
        rarity.SiblingIndex = 0;    // behind the disc
        var size = place.SizeDelta.X < smallFrame ? smallMarkSize : markSize;
        var mark = new Picture { Colour = Palette.paper };
        frame.Add(new SceneObject("ClassIcon", Part(0, size))
        {
            Panels.Badge(rim: 3),
            new SceneObject("Mark", Part((1 - pictureSize) / 2, (1 + pictureSize) / 2)) { mark },
        });
        frame.Add(new HeroIconPoolItem
        {
            head = frame.GetBelow<Portrait>(inactive: true)!, classIcon = mark,
            rarity = rarity.Get<RarityFrame>()!
        });
        return frame;

        static RectTransform Part(float from, float to) => new() { AnchorMin = new(from), AnchorMax = new(to), SizeDelta = Vector2.Zero };
    }

    /// <summary>Shows a hero; the fallen as they are remembered. Without a hero it keeps whom it showed.</summary>
    public void Setup(HeroDefinition? hero)
    {
        if (hero is null) return;
        head.Show(hero, hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Memorial);
        rarity.Show(hero.harbinger?.Id ?? 0);
        var mark = hero.harbinger?.classIcon ?? "";
        classIcon.Object.Parent!.Active = mark.Length > 0;
        if (mark.Length > 0) classIcon.Sprite = Pictures.Named(mark);
        Object.Active = true;
    }

    public void OnRemoved() { }

    public void OnReturned() { }
}
