using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The content of the card for something special: a new hero, a thing, or a line about coins.</summary>
public sealed class NewHeroGetUI : Singleton<NewHeroGetUI>
{
    const string purse = "purse";

    /// <summary>Seconds for which a line about coins stays.</summary>
    const float titleSeconds = 4.5f;

    static readonly Colour special = Colour.Hex("ffd96b");

    static readonly AudioEventReference heroSound = "UI/InGame/GetCharacter", itemSound = "UI/InGame/FoundItem";

    // One of these views is seen

    public SceneObject m_HeroTransform = null!, m_ItemTransform = null!, m_titleTransform = null!;

    public Portrait m_heroIcon = null!;
    public Image m_ItemIcon = null!, m_resIcon = null!;
    public Label m_herotext = null!, m_heroName = null!, m_heroDestext = null!, m_textCount = null!, m_ItemTitletext = null!,
        m_itemName = null!, m_ItemDes = null!, m_resTitle = null!;

    /// <summary>The light around the picture.</summary>
    public RoundedBox m_HeroEffect = null!, m_ItemEffect = null!;

    /// <summary>Rays behind the card.</summary>
    public UiFlairGraphic rays = null!;

    Routine? closing;

    public static SceneObject Build()
    {
        const float picture = 300;
        var face = Portrait.Disc(Place.InMiddle(picture, picture, 40), default);
        var content = new NewHeroGetUI
        {
            m_heroIcon = face.GetBelow<Portrait>(inactive: true)!, m_ItemIcon = new Picture(), m_resIcon = new Picture(),
            m_herotext = Title(), m_ItemTitletext = Title(), m_resTitle = Lettering.Name(default, Lettering.panelTitle),
            m_heroName = Lettering.Name(default, Lettering.islandName), m_itemName = Lettering.Name(default, Lettering.islandName),
            m_textCount = Lettering.Name(Words.Plain(""), Lettering.button, Palette.paper),
            m_heroDestext = Text(), m_ItemDes = Text(), m_HeroEffect = Glow(), m_ItemEffect = Glow(),
        };
        content.m_HeroTransform = new("HeroNode", Place.All())
        {
            Sparks(), new SceneObject("Light", Place.InMiddle(picture, picture, 40)) { content.m_HeroEffect }, face,
            new SceneObject("Title", Place.InMiddle(600, 80, 260)) { content.m_herotext },
            Line(content.m_heroName, -160, 90), Line(content.m_heroDestext, -260, 110),
            Banner.Pair(400),
        };
        content.m_ItemTransform = new("ItemNode", Place.All())
        {
            new SceneObject("Light", Place.InMiddle(240, 240, 40)) { content.m_ItemEffect },
            new SceneObject("Picture", Place.InMiddle(240, 240, 40)) { content.m_ItemIcon }, Line(content.m_ItemTitletext, 260, 80),
            new SceneObject("Count", new RectTransform { AnchoredPosition = new(126, -54), SizeDelta = new(110, 66) })
            {
                Panels.Badge(rim: 4),
                new SceneObject("Words", Place.All(8)) { content.m_textCount },
            },
            Line(content.m_itemName, -150, 90), Line(content.m_ItemDes, -256, 120),
        };
        content.m_titleTransform = new("TitleNode", Place.All())
        {
            new SceneObject("Picture", Place.InMiddle(240, 240, 70)) { content.m_resIcon }, Line(content.m_resTitle, -160, 120),
        };
        return new("Container", Place.All()) { content, content.m_HeroTransform, content.m_ItemTransform, content.m_titleTransform };

        static SceneObject Sparks() => new("Sparks", Place.InMiddle(1080, 1080, 40))
        {
            new RawImage { CatchesPointer = false }, new FxVisual { layerMask = GameLayers.sparks.mask },
            new Camera { Background = Palette.lamp },    // what they fade into
            new SceneObject("Effect", GameLayers.sparks.number)
            {
                new ParticleEffect
                {
                    Shape = EmitShape.Ring(150), Rate = 14, Life = (1.4f, 2.6f), Speed = (30, 110), Pull = new(0, 24, 0), Drag = 0.5f,
                    Size = (8, 20), SizeOverLife = Curve.Soft((0, 0), (0.2f, 1), (1, 0)), Sprites = [Pictures.Named("spark")],
                    Colours = new((0, Palette.lamp), (1, special)), InWorld = false, InRealTime = true, HeadStart = 1,
                },
            },
        };

        static SceneObject Line(Label words, float up, float height) => new("Words", Place.InMiddle(980, height, up)) { words };

        static Label Title() => Lettering.Name(default, 50, Palette.softInk);

        static Label Text()
        {
            var text = Lettering.Story(default);
            text.Alignment = TextAlignment.UpperCentre;
            return text;
        }

        static RoundedBox Glow() => new() { Radius = RoundedBox.Round, Colour = Colour.Clear, CatchesPointer = false };
    }

    /// <param name="raysFor">Seconds for which the rays are seen.</param>
    void Open(SceneObject node, float raysFor = float.MaxValue)
    {
        foreach (var other in (ReadOnlySpan<SceneObject>)[m_HeroTransform, m_ItemTransform, m_titleTransform]) other.Active = other == node;
        closing?.Stop();
        if (!NewHeroGetUIContainer.instance.isOpen) NewHeroGetUIContainer.instance.OpenMenu();
        rays.Play(Rays.revealTime, raysFor, Rays.revealTime);
    }

    /// <param name="text">Where it was won, such as 3-7.</param>
    static Words TitleOf(string? text) => text is null ? "UI/Common/Congratulations"
        : new Words("UI/Common/BattleExReward_Hero").With("var", text);

    static void Light(RoundedBox around, Colour colour) => around.Glow = new(colour, 40, Spread: 24);

    /// <param name="island">Where it was won, such as 3-7.</param>
    public void Show(InfoRecord won, string island)
    {
        switch (won)
        {
            case HarbingerData hero: ShowHero(hero.Id, island); break;
            case ItemData item: ShowItem(item.Id, (int)item.count, island); break;
            case ResourceData resource:
                ShowResourceTitle(resource.count.ToString(CultureInfo.InvariantCulture),
                    resource.Id == (int)ResourceId.Gold ? purse : resource.icon);
                break;
        }
    }

    public void ShowItem(int itemId, int count, string? text = null)
    {
        if (ItemInfo.Instance.Find(itemId) is not { } row)
        {
            LoggerHelper.Error($"The table of things has no item {itemId}");
            return;
        }
        m_ItemIcon.Sprite = Pictures.Named(row.Icon);
        m_textCount.Value = "X" + Qel.Utilities.IntStringCache.GetNumber(count);
        (m_ItemTitletext.words, m_itemName.words, m_ItemDes.words) = (TitleOf(text), row.Name, row.Describe);
        Light(m_ItemEffect, row.UseType == ItemKind.Gear ? special : Colour.White);
        Open(m_ItemTransform);
        UiSounds.Post(itemSound);
    }

    /// <summary>Shows a new hero. One whom the table doesn't know has no name and no trait here.</summary>
    public void ShowHero(int heroId, string? text = null)
    {
        const int allTraits = 3;
        var row = HeroInfo.Instance.Find(heroId);
        m_heroIcon.likeness = Portraits.Of(heroId);
        Banner.Dress(m_HeroTransform, m_heroIcon.likeness.cloth);
        (m_herotext.words, m_heroName.words) = (TitleOf(text), row?.Name ?? "");
        m_heroDestext.Object.Active = row is { TraitesDesc.Count: >= allTraits };
        if (m_heroDestext.Object.Active) m_heroDestext.words = row!.TraitesDesc[0];
        Light(m_HeroEffect, special);
        Open(m_HeroTransform);
        UiSounds.Post(heroSound);
    }

    /// <summary>Shows a line about coins or the like, which goes by itself.</summary>
    /// <param name="text">The amount.</param>
    public void ShowResourceTitle(string text, string picture = purse)
    {
        m_resIcon.Sprite = Pictures.Named(picture);
        LoggerHelper.Info("ShowTitleResTip -- " + text);
        m_resTitle.words = new Words("UI/Common/BattleExReward_Res").With("var", text);
        Open(m_titleTransform, titleSeconds - 2 * Rays.revealTime);
        closing = StartRoutine(CloseLater());

        static IEnumerator CloseLater()
        {
            yield return Wait.RealSeconds(titleSeconds);
            NewHeroGetUIContainer.instance.CloseMenu();
        }
    }

    public void OnClickEmpty()
    {
        LoggerHelper.Info("OnClickEmpty");
        UiSounds.Post(UiSounds.ClickSound());
        NewHeroGetUIContainer.instance.CloseMenu();
    }
}
