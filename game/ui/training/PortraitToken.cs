namespace Varnhold.Skerrywar.UI;

/// <summary>A hero in the row of all whom the player has.</summary>
public sealed class PortraitToken : Component
{
    public const float size = 134, step = 152;

    Portrait face = null!;
    SceneObject m_RedPointTip = null!, fatigueIcon = null!;
    Image classIcon = null!, classTier = null!;
    SortieSigns sorties = null!;
    [NotCloned] Action? press;
    long shown;
    int levels;

    public UIClickable button { get; private set; } = null!;

    /// <summary>The term of the name of the hero who is shown.</summary>
    public string hero { get; private set; } = "";

    /// <summary>The row along the left edge of the screen, from the top down.</summary>
    public static SceneObject List(out Rows<PortraitToken> heroes)
    {
        var list = Panels.OpenList(new()
        {
            AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), OffsetMin = new(36, 0), OffsetMax = new(262, -170),
        });
        list.Child("Rows")!.Get<ColumnLayout>()!.Padding = new(0, 60, 0, 24);
        heroes = new(list.Child("Rows")!, Make);
        return list;
    }

    static PortraitToken Make()
    {
        var token = new PortraitToken();
        var control = Controls.Person("Hero", new() { SizeDelta = new(size) }, default, () => token.press?.Invoke());
        (token.face, token.button) = (control.GetBelow<Portrait>(inactive: true)!, control.Get<UIClickable>()!);
        token.m_RedPointTip = Marks.News(new() { SizeDelta = new(44), AnchoredPosition = new(48, 48) });
        token.fatigueIcon = new("Tired", new RectTransform { SizeDelta = new(50), AnchoredPosition = new(48, -48) })
        {
            Panels.Badge(rim: 4), Marks.Mark(new() { SizeDelta = new(30) }, "morale", Palette.paper),
        };
        var mark = Marks.Mark(new() { SizeDelta = new(30) }, "helmet", Palette.paper);
        var rim = Marks.Icon(Place.All(-3), "tier-1-rim");
        (token.classIcon, token.classTier) = (mark.Get<Image>()!, rim.Get<Image>()!);
        control.Add(new SceneObject("Class", new RectTransform { SizeDelta = new(50), AnchoredPosition = new(-48, 48) })
        {
            Panels.Badge(rim: 4), mark, rim,
        });
        control.Add(token.m_RedPointTip);
        control.Add(token.fatigueIcon);
        control.Add(SortieSigns.Build(new(-50, -52), out token.sorties));
        _ = new SceneObject("Place", new RectTransform { SizeDelta = new(step) })
        {
            token, new LayoutElement { PreferredSize = new(-1, step) }, control,
        };
        return token;
    }

    /// <summary>Lets a hero answer who was chosen. Whoever runs along the row only hears that others step forward.</summary>
    /// <param name="last">When the one before was chosen.</param>
    public static void Greet(HarbingerData hero, ref double last, bool isAlive = true)
    {
        const double hurry = 0.3;
        var isHurried = Time.RealNow - last < hurry;
        last = Time.RealNow;
        if (isHurried) AudioEventWrapper.PostEvent("UI/Menu/UpgradeSwitchCharacter");
        else if (isAlive) hero.Answer();
        else AudioEventWrapper.PostEvent("UI/InGame/UnitSelectDead");
    }

    /// <summary>Shows a hero. His face lights up if he has learnt something since it was last shown.</summary>
    /// <param name="canLearn">Whether there is something new for him.</param>
    /// <param name="member">The hero on his voyage.</param>
    public void Show(HarbingerData hero, bool isChosen, bool canLearn, bool isTired, Action press,
        HeroLifeState state = HeroLifeState.Alive, HeroDefinition? member = null)
    {
        sorties.Show(member);
        (this.press, this.hero) = (press, hero.name);
        face.likeness = Portraits.Of(hero.Id).As(state);
        classIcon.Sprite = Pictures.Named(hero.classIcon);
        var tier = hero.classJob == Proto.HeroClass.MILITIA ? null : Lessons.LevelOf((int)hero.classJob, hero.classLevel);
        classTier.Object.Active = tier is not null;
        if (tier is not null) classTier.Sprite = Pictures.Named(tier.Icon[2]);
        (m_RedPointTip.Active, fatigueIcon.Active) = (canLearn, isTired);
        button.selected = isChosen;
        if (shown == hero.Uuid && hero.learntLevels > levels) button.Flash();
        (shown, levels) = (hero.Uuid, hero.learntLevels);
    }
}
