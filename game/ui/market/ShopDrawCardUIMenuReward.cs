using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Something that came out of a chest: its picture in a disc, with its name or amount below.</summary>
public sealed class ShopDrawCardUIMenuReward : Component
{
    public const float disc = 276;

    const float picture = 202, tag = 76;

    static readonly Colour special = Colour.Hex("f0d25a"), usual = Colour.Hex("c8c8e6");

    Image icon = null!;
    Label words = null!;
    GlowEffect light = null!;
    SceneObject face = null!, person = null!;

    public static ShopDrawCardUIMenuReward Build()
    {
        var reward = new ShopDrawCardUIMenuReward
        {
            words = Lettering.Name(Words.Plain(""), Lettering.button, Palette.paper),
        };
        reward.words.BestFit = false;
        var shown = Marks.Icon(Place.InMiddle(picture, picture), "coin");
        reward.icon = shown.Get<Image>()!;
        reward.person = new("Person", Place.All());
        foreach (var part in Portrait.Framed(default)) reward.person.Add(part);
        reward.face = new("Face", Place.All())
        {
            GlowEffect.Behind(disc, out reward.light),
            new SceneObject("Disc", Place.All())
            {
                new RoundedBox
                {
                    Radius = RoundedBox.Round, Colour = Palette.paper, Line = 5, LineColour = Palette.ink, CatchesPointer = false,
                },
            },
            shown, reward.person,
            new SceneObject("Tag", new RectTransform
            {
                AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 0), SizeDelta = new(0, tag),
            })
            {
                Panels.Badge(), new SizeFitter { FitsHeight = false },
                new RowLayout { Padding = new(32, 0, 32, 0), StretchesHeight = true },
                new SceneObject("Words", new RectTransform()) { reward.words },
            },
        };
        _ = new SceneObject("Reward", new RectTransform { SizeDelta = new(disc) }) { reward, reward.face };
        return reward;
    }

    /// <summary>Whether something is worth a second look, as gear and heroes are.</summary>
    public static bool IsSpecial(Reward reward) => reward.Type == ERewardType.HeroType
        || (reward.Type == ERewardType.ItemType && BaseItemPoolItem.EquipIdOfItem(reward.Id) > 0);

    public void Show(Reward reward)
    {
        var thing = ShowResData.Create(new Thing(reward.Type, reward.Id, reward.RewardCount));
        icon.Sprite = Pictures.Named(thing.icon ?? "");
        person.Active = reward.Type == ERewardType.HeroType;
        icon.Object.Active = !person.Active;
        if (person.Active) person.GetBelow<Portrait>()!.likeness = Portraits.Of(reward.Id);
        words.words = Words.Plain(thing.entryType == ERewardType.ResourceType ? $"×{thing.count}" : thing.label);
        light.glowColor = IsSpecial(reward) ? special : usual;
        light.Blink(2, 15, 60);
        face.Transform.LocalScale = Vector3.Zero;
    }

    /// <summary>Comes up out of the chest, growing.</summary>
    public void Rise(float seconds)
    {
        var place = face.Transform;
        place.LocalPosition = new(0, -disc, 0);
        place.MoveYTo(0, seconds).InRealTime();
        place.ScaleTo(Vector3.One, seconds).InRealTime();
    }
}
