namespace Varnhold.Skerrywar.UI;

/// <summary>A hero or a piece of gear in the handbook. Whoever isn't found yet is a dark figure.</summary>
public sealed class HandBookCell : Component
{
    /// <summary>Width and height of the place that a cell has, and of what is pressed in it.</summary>
    public static readonly Vector2 room = new(172, 220), gearRoom = new(172, 256);
    public const float size = 144;

    /// <summary>Size of the disc around which a hero's rarity is drawn: only the tips of its points look out here.</summary>
    const float points = 122;

    /// <summary>Tints of what belongs to the player, and of what isn't found yet with the cloth behind it.</summary>
    public static readonly Colour ownedColor = Colour.White, lockedColor = Colour.Hex("5e5e82").WithAlpha(0.7f);
    static readonly Colour lockedCloth = Colour.White.WithAlpha(0.34f);

    readonly Label words = Lettering.Plain(default, Lettering.note, alignment: TextAlignment.MiddleCentre);
    readonly Label m_ChipText = Lettering.Plain(default, Lettering.note, Palette.softInk);
    Portrait cloth = null!, face = null!;
    Image m_IconSprite = null!, ribbon = null!;
    RarityFrame rarity = null!;
    SceneObject? m_ChipNode;
    [NotCloned] Action? onSelect, call;

    public UIClickable button { get; private set; } = null!;

    /// <summary>The button that calls the hero.</summary>
    public SceneObject m_CombineNode { get; private set; } = null!;

    public static HandBookCell Hero()
    {
        var cell = new HandBookCell();
        SceneObject[] framed = Portrait.Framed(default, Portrait.broadRing), figure = Portrait.Framed(default, Portrait.broadRing);
        (cell.cloth, cell.face) = (framed[0].Get<Portrait>()!, figure[0].Get<Portrait>()!);
        var control = Controls.Control("Hero", Top(), new ControlLook(), () =>
            cell.onSelect?.Invoke(), Paper(), framed[0], figure[0], framed[1]);
        cell.button = control.Get<UIClickable>()!;
        cell.m_CombineNode = Controls.Button("Call", Place.At((room.X - 156) / 2, 104, 156, 84), "HANDBOOK/CALL",
            () => cell.call?.Invoke(), leads: true, size: 38);
        var icon = Marks.Icon(new RectTransform { SizeDelta = new(44) }, "hero-1-ribbon");
        cell.ribbon = icon.Get<Image>()!;
        cell.m_ChipNode = new("Ribbons", Place.At(0, 152, room.X, 50))
        {
            new RowLayout { Spacing = 6, Alignment = new(0.5f) }, icon, new SceneObject("Count", new RectTransform()) { cell.m_ChipText },
        };
        cell.m_ChipText.BestFit = false;
        var rarity = RarityFrame.Build();
        cell.rarity = rarity.Get<RarityFrame>()!;
        _ = new SceneObject("Cell", new RectTransform { SizeDelta = room })
        {
            cell, new SceneObject("Frame", Place.At((room.X - points) / 2, (size - points) / 2, points, points)) { rarity }, control,
            cell.m_ChipNode, new SceneObject("Name", Place.At(2, 152, room.X - 4, 50)) { cell.words }, cell.m_CombineNode,
        };
        return cell;
    }

    public static HandBookCell Gear()
    {
        var cell = new HandBookCell();
        var icon = Marks.Icon(Place.All(20), "ability-horn");
        cell.m_IconSprite = icon.Get<Image>()!;
        var control = Controls.Control("Gear", Top(), new ControlLook { relief = Relief.cell }, () => cell.onSelect?.Invoke(), Paper(),
            icon);
        cell.button = control.Get<UIClickable>()!;
        (cell.words.Size, cell.words.Wraps, cell.words.Alignment) = (34, true, TextAlignment.UpperCentre);
        _ = new SceneObject("Cell", new RectTransform { SizeDelta = gearRoom })
        {
            cell, control, new SceneObject("Name", Place.At(4, 156, gearRoom.X - 8, 86)) { cell.words },
        };
        return cell;
    }

    /// <summary>The ground of what is drawn, which stays when the chosen control takes the lamp's colour.</summary>
    static SceneObject Paper() => new("Paper", Place.All(11))
    {
        new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.paper, CatchesPointer = false },
    };

    static RectTransform Top() => Place.At((room.X - size) / 2, 0, size, size);

    public void ShowHero(PlayerData player, Proto.HeroInfoItem hero, bool isChosen, Action onSelect, Action call)
    {
        (this.onSelect, this.call) = (onSelect, call);
        var (isThere, canCall) = (player.FindHarbingerByConfigId(hero.number) is not null, HandBookManager.CanCall(player, hero));
        Paint(cloth, face, Portraits.Of(hero.number), isThere || canCall);
        rarity.Show(hero.number);
        (words.words, words.Object.Active) = (hero.Name, isThere);
        m_ChipNode!.Active = !isThere && !canCall;
        m_CombineNode.Active = canCall;
        ribbon.Sprite = Pictures.Named($"hero-{hero.number}-ribbon");
        m_ChipText.words = Words.Plain($"{HandBookManager.RibbonsOf(player, hero)}/{HandBookManager.RibbonsToCall}");
        button.selected = isChosen;
    }

    /// <summary>Shows somebody before his cloth: as he is, or dark before a pale cloth.</summary>
    static void Paint(Portrait cloth, Portrait face, Likeness likeness, bool isKnown)
    {
        (cloth.likeness, cloth.Colour) = (new() { cloth = likeness.cloth }, isKnown ? ownedColor : lockedCloth);
        PaintFace(face, likeness, isKnown);
    }

    public static void PaintFace(Portrait face, Likeness likeness, bool isKnown) =>
        (face.likeness, face.Colour) = (likeness with { cloth = default }, isKnown ? ownedColor : lockedColor);

    public void ShowGear(PlayerData player, Proto.EquipInfoItem gear, bool isChosen, Action onSelect)
    {
        this.onSelect = onSelect;
        var item = Proto.ItemInfo.Instance.Find(gear.Levels[^1])!;
        (m_IconSprite.Sprite, words.words) = (Pictures.Named(item.Icon), item.Name);
        m_IconSprite.Colour = HandBookManager.IsEquipOwned(player, gear) ? ownedColor : lockedColor;
        button.selected = isChosen;
    }
}
