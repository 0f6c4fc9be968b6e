namespace Varnhold.Skerrywar.UI;

/// <summary>A hero or a piece of gear in the handbook. Whoever isn't found yet is a dark figure.</summary>
public sealed class HandBookCell : Component
{
    /// <summary>Width and height of the place that a cell has, and of what is pressed in it.</summary>
    public static readonly Vector2 room = new(172, 220), gearRoom = new(172, 256);
    public const float size = 144;

    /// <summary>Size of the disc around which a hero's rarity is drawn: only the tips of its points look out here.</summary>
    const float points = 122;

    /// <summary>What isn't found yet, and the cloth behind it.</summary>
    public static readonly Colour lockedColor = Colour.Hex("5e5e82").WithAlpha(0.7f), lockedCloth = Colour.White.WithAlpha(0.34f);

    readonly Label words = Lettering.Plain(default, Lettering.note, alignment: TextAlignment.MiddleCentre);
    readonly Label count = Lettering.Plain(default, Lettering.note, Palette.softInk);
    Portrait cloth = null!, face = null!;
    Image picture = null!, ribbon = null!;
    RarityFrame rarity = null!;
    SceneObject? caption;
    [NotCloned] Action? press, call;

    public UIClickable button { get; private set; } = null!;

    /// <summary>The button that calls the hero.</summary>
    public SceneObject callButton { get; private set; } = null!;

    public static HandBookCell Hero()
    {
        var cell = new HandBookCell();
        SceneObject[] framed = Portrait.Framed(default, Portrait.broadRing), figure = Portrait.Framed(default, Portrait.broadRing);
        (cell.cloth, cell.face) = (framed[0].Get<Portrait>()!, figure[0].Get<Portrait>()!);
        var control = Controls.Control("Hero", Top(), new ControlLook(), () =>
            cell.press?.Invoke(), Paper(), framed[0], figure[0], framed[1]);
        cell.button = control.Get<UIClickable>()!;
        cell.callButton = Controls.Button("Call", Place.At((room.X - 156) / 2, 104, 156, 84), "HANDBOOK/CALL", () => cell.call?.Invoke(),
            leads: true, size: 38);
        var icon = Marks.Icon(new RectTransform { SizeDelta = new(44) }, "hero-1-ribbon");
        cell.ribbon = icon.Get<Image>()!;
        cell.caption = new("Ribbons", Place.At(0, 152, room.X, 50))
        {
            new RowLayout { Spacing = 6, Alignment = new(0.5f) }, icon, new SceneObject("Count", new RectTransform()) { cell.count },
        };
        cell.count.BestFit = false;
        var rarity = RarityFrame.Build();
        cell.rarity = rarity.Get<RarityFrame>()!;
        _ = new SceneObject("Cell", new RectTransform { SizeDelta = room })
        {
            cell, new SceneObject("Frame", Place.At((room.X - points) / 2, (size - points) / 2, points, points)) { rarity }, control,
            cell.caption, new SceneObject("Name", Place.At(2, 152, room.X - 4, 50)) { cell.words }, cell.callButton,
        };
        return cell;
    }

    public static HandBookCell Gear()
    {
        var cell = new HandBookCell();
        var icon = Marks.Icon(Place.All(20), "ability-horn");
        cell.picture = icon.Get<Image>()!;
        var control = Controls.Control("Gear", Top(), new ControlLook { relief = Relief.cell }, () => cell.press?.Invoke(), Paper(), icon);
        cell.button = control.Get<UIClickable>()!;
        (cell.words.Size, cell.words.Wraps, cell.words.Alignment) = (31, true, TextAlignment.UpperCentre);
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

    public void ShowHero(PlayerData player, Proto.HeroInfoItem hero, bool isChosen, Action press, Action call)
    {
        (this.press, this.call) = (press, call);
        var (isThere, canCall) = (player.FindHarbingerByConfigId(hero.number) is not null, HandBookManager.CanCall(player, hero));
        Paint(cloth, face, Portraits.Of(hero.number), isThere || canCall);
        rarity.Show(hero.number);
        (words.words, words.Object.Active) = (hero.Name, isThere);
        caption!.Active = !isThere && !canCall;
        callButton.Active = canCall;
        ribbon.Sprite = Pictures.Named($"hero-{hero.number}-ribbon");
        count.words = Words.Plain($"{HandBookManager.RibbonsOf(player, hero)}/{HandBookManager.RibbonsToCall}");
        button.selected = isChosen;
    }

    /// <summary>Shows somebody before his cloth: as he is, or dark before a pale cloth.</summary>
    static void Paint(Portrait cloth, Portrait face, Likeness likeness, bool isKnown)
    {
        (cloth.likeness, cloth.Colour) = (new() { cloth = likeness.cloth }, isKnown ? Colour.White : lockedCloth);
        PaintFace(face, likeness, isKnown);
    }

    public static void PaintFace(Portrait face, Likeness likeness, bool isKnown) =>
        (face.likeness, face.Colour) = (likeness with { cloth = default }, isKnown ? Colour.White : lockedColor);

    public void ShowGear(PlayerData player, Proto.EquipInfoItem gear, bool isChosen, Action press)
    {
        this.press = press;
        var item = Proto.ItemInfo.Instance.Find(gear.Levels[^1])!;
        (picture.Sprite, words.words) = (Pictures.Named(item.Icon), item.Name);
        picture.Colour = HandBookManager.IsEquipOwned(player, gear) ? Colour.White : lockedColor;
        button.selected = isChosen;
    }
}
