using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A square cell with one thing that can be won, owned or paid: a picture with its amount, a piece of gear or a hero with the name.
/// </summary>
/// <remarks>All of it follows the size of its rectangle.</remarks>
public sealed class BaseItemPoolItem : Component, IPoolable
{
    /// <summary>Usual width and height of a cell.</summary>
    public const float side = 100;

    // The three views, of which one is seen at a time

    public SceneObject m_ItemNode = null!, m_EquipNode = null!, m_HeroNode = null!;
    public Image m_Icon = null!, m_EquipIcon = null!;
    public Label m_CountLB = null!, m_EquipName = null!, m_HeroName = null!, m_ProbabilityText = null!;
    public Portrait m_Sprite = null!;
    public RarityFrame m_ArrayHeadBg = null!;

    /// <summary>Says how many times as much as usual it is.</summary>
    public SceneObject? m_DoubleObj;

    public Label timesText = null!;

    InfoRecord? data;
    long count;
    bool clickable;

    /// <summary>The row of the thing that is shown, in the table of its kind.</summary>
    public long ConfigId { get; private set; }

    /// <summary>The term of the thing's name.</summary>
    public string NameKey { get; private set; } = "";

    /// <summary>The term that says what the thing is for.</summary>
    public string DescriptionKey { get; private set; } = "";

    /// <summary>Heard when the player wants to read about a hero or a piece of gear in the handbook.</summary>
    public static event Action<InfoRecord.InfoKind, int>? explained;

    public static SceneObject Build()
    {
        const float below = 0.36f;
        Picture icon = new(), gear = new();
        Label amount = Caption(Lettering.Name(Words.Plain(""), 58)), gearName = Caption(Lettering.Plain(default)),
            heroName = Caption(Lettering.Plain(default));
        var (portrait, rarity) = (Portrait.Disc(Disc(), default), RarityFrame.Build());
        portrait.Add(rarity);
        rarity.SiblingIndex = 0;
        var (chance, times) = (Caption(Lettering.Plain(Words.Plain(""))), Lettering.Name(default, 50, Palette.paper));
        var item = new BaseItemPoolItem
        {
            m_Icon = icon, m_EquipIcon = gear, m_CountLB = amount, m_EquipName = gearName, m_HeroName = heroName,
            m_ProbabilityText = chance,
            m_Sprite = portrait.GetBelow<Portrait>(inactive: true)!, m_ArrayHeadBg = rarity.Get<RarityFrame>()!,
            m_ItemNode = View("Item", Inside(icon, 0.16f), Under(amount)),
            m_EquipNode = View("Gear", Ground(), Inside(gear, 0.2f), Under(gearName)),
            m_HeroNode = View("Hero", portrait, Under(heroName)),
            timesText = times, m_DoubleObj = new("Double", Part(0.62f, 0.7f, 1.12f, 1.1f))
            {
                Panels.Badge(rim: 4), new SceneObject("Words", Place.All(6)) { times },
            },
        };
        return new("BaseItemCell", Place.InMiddle(side, side))
        {
            item, new UIPointerReceiver(), new UINavigable(), new UIClickable(),
            new RoundedBox { Radius = 26, Colour = Palette.shadedPaper },
            item.m_ItemNode, item.m_EquipNode, item.m_HeroNode, item.m_DoubleObj,
            new SceneObject("Chance", Part(0, -below - 0.28f, 1, -below)) { chance },
        };

        static RectTransform Part(float left, float bottom, float right, float top) =>
            new() { AnchorMin = new(left, bottom), AnchorMax = new(right, top), SizeDelta = Vector2.Zero };

        // The tips around the disc of a rare hero reach the edges of the cell.
        static RectTransform Disc() => Part(0.12f, 0.12f, 0.88f, 0.88f);

        static Label Caption(Label label)
        {
            (label.Alignment, label.SmallestSize) = (TextAlignment.MiddleCentre, 12);
            return label;
        }

        static SceneObject Inside(Image picture, float edge) => new("Picture", Part(edge, edge, 1 - edge, 1 - edge)) { picture };

        static SceneObject Ground() => new("Ground", Disc())
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.paper, Line = 4, LineColour = Palette.ink,
                Shadow = Relief.cell.shadow, CatchesPointer = false },
        };

        static SceneObject Under(Label words) => new("Words", Part(-0.1f, -below, 1.1f, -0.04f)) { words };

        static SceneObject View(string name, params ReadOnlySpan<SceneObject> parts)
        {
            var view = new SceneObject(name, Place.All()) { Active = false };
            foreach (var part in parts) view.Add(part);
            return view;
        }
    }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        ResetPlace();
        Get<UIClickable>()!.clicked += OnClickCell;
        Get<UINavigable>()!.focusChanged += ShowFocus;
    }

    void ShowFocus(bool isOn)
    {
        Get<RoundedBox>()!.Glow = new(isOn ? Palette.glow : Colour.Clear, 10, Spread: 16);
        if (!isOn) BaseItemManager.Instance.CloseDes();
    }

    public void OnRemoved() { }

    public void OnReturned()
    {
        Object.Active = false;
        ResetPlace();
    }

    void ResetPlace()
    {
        var place = (RectTransform)Transform;
        (place.LocalScale, place.LocalRotation, place.SizeDelta) = (Vector3.One, Quaternion.Identity, new(side));
    }

    /// <param name="times">How many times as much as usual it is. More than once is marked.</param>
    /// <param name="clickable">Whether a press explains the thing. Heroes and gear from a parcel lead to the handbook.</param>
    public void Setup(InfoRecord data, int times, bool clickable)
    {
        Object.Active = true;
        (this.data, this.clickable) = (data, clickable);
        switch (Shown(data))
        {
            case ResourceData resource:
                (count, ConfigId, NameKey, DescriptionKey) = ((long)resource.count, resource.Id, resource.name, resource.describe);
                Show(m_ItemNode);
                m_Icon.Sprite = Pictures.Named(resource.icon);
                m_CountLB.Value = resource.Id == (int)ResourceId.Diamond ? resource.count.ToString(CultureInfo.InvariantCulture)
                    : Short(count);
                break;
            case ItemData item:
                (count, ConfigId, NameKey, DescriptionKey) = (item.count, item.Id, item.name, item.describe);
                var isGear = EquipIdOfItem(item.Id) > 0;
                Show(isGear ? m_EquipNode : m_ItemNode);
                (isGear ? m_EquipIcon : m_Icon).Sprite = Pictures.Named(item.icon);
                m_EquipName.words = item.name;
                m_CountLB.Value = data is RewardInfoRecord ? Short(count) : count.ToString(CultureInfo.InvariantCulture);
                break;
            case HarbingerData hero:
                (count, ConfigId, NameKey, DescriptionKey) = (1, hero.Id, hero.name, hero.traitsDesc.FirstOrDefault() ?? "");
                Show(m_HeroNode);
                m_Sprite.likeness = Portraits.Of(hero.Id);
                m_ArrayHeadBg.Show(hero.Id);
                m_HeroName.words = hero.name;
                break;
        }
        timesText.words = Words.Plain($"×{times}");
        if (m_DoubleObj is not null) m_DoubleObj.Active = times > 1;
        m_ProbabilityText.Object.Active = false;
    }

    void Show(SceneObject view)
    {
        foreach (var other in (ReadOnlySpan<SceneObject>)[m_ItemNode, m_EquipNode, m_HeroNode]) other.Active = other == view;
    }

    /// <summary>The record that is shown: for a parcel's entry the one that it stands for, for others the record itself.</summary>
    static InfoRecord? Shown(InfoRecord? record) => record is RewardInfoRecord entry ? entry.Inner : record;

    static string Short(long amount) => GameUtils.AbbreviateNumber(amount, decimals: 1);

    /// <summary>Adds to the amount. For screens that put equal entries into one cell.</summary>
    public void AddCount(long more)
    {
        count += more;
        m_CountLB.Value = Short(count);
    }

    /// <summary>Lets what is shown fly to the player's purse, as if he put it there.</summary>
    public void FlyToPurse()
    {
        if (Shown(data) is ResourceData resource)
            TopCommonResource.instance?.Receive((ResourceId)resource.Id, count, Transform.Position);
    }

    public static long CountOf(InfoRecord record) => Shown(record) switch
    {
        ResourceData resource => (long)resource.count,
        ItemData item => item.count,
        HarbingerData => 1,
        _ => 0,
    };

    /// <summary>Says below the cell how likely its thing is. Each setup hides it again.</summary>
    public void SetProbabilityText(string text)
    {
        m_ProbabilityText.Object.Active = true;
        m_ProbabilityText.Value = text;
    }

    /// <returns>The piece of gear that an item is at one of its levels; 0 if it is no gear.</returns>
    public static int EquipIdOfItem(int item) =>
        EquipInfo.Instance._table.FirstOrDefault(row => row.Levels.Contains(item))?.number ?? 0;

    public void OnClickCell()
    {
        var mayExplain = clickable || data is not RewardInfoRecord;
        switch (Shown(data))
        {
            case HarbingerData hero:
                if (mayExplain && !Explain(InfoRecord.InfoKind.Hero, hero.Id)) BaseItemManager.Instance.OpenDes(this);
                break;
            case ItemData item when EquipIdOfItem(item.Id) is > 0 and var gear:
                if (mayExplain && !Explain(InfoRecord.InfoKind.Equip, gear)) BaseItemManager.Instance.OpenDes(this);
                break;
            case ResourceData or ItemData:
                BaseItemManager.Instance.OpenDes(this);
                break;
        }
    }

    /// <summary>Opens the handbook at a hero or a piece of gear.</summary>
    /// <returns>Whether anybody keeps a handbook.</returns>
    internal static bool Explain(InfoRecord.InfoKind kind, int id)
    {
        explained?.Invoke(kind, id);
        return explained is not null;
    }
}
