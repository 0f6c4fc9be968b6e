using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What else the first victory on an island brings. It hangs over the island, so that one sees why a detour is worth it.</summary>
sealed class ExtraReward : Component
{
    const float size = 92, rim = 7;

    /// <summary>How far it rises and sinks, and the seconds that a rise takes.</summary>
    const float bob = 5, bobTime = 1;

    readonly float start = Chance.Main.Float(0, 2 * bobTime);

    /// <summary>The hero who comes, and his ribbons, which come in his place once he has been called. Else null.</summary>
    (int id, SceneObject face, SceneObject ribbons)? hero;

    /// <returns>Nothing for islands without such a reward.</returns>
    public static SceneObject? Of(LevelNode level)
    {
        var reward = new ExtraReward();
        if (reward.PictureOf(level) is not { } picture) return null;
        var behind = GlowEffect.Behind(size, out var light);
        light.glowColor = Palette.lamp;
        light.Blink(1, 1, 20);
        return new("Extra reward", new RectTransform { SizeDelta = new(size) })
        {
            reward,
            new SceneObject("Bobbing", Place.All()) { behind, new SceneObject("Disc", Place.All()) { Disc(), picture } },
        };
    }

    /// <summary>Whether the reward can still be had. On a voyage some of them are gone with the first battle.</summary>
    public static bool IsLeft(LevelNode level) => level.campaign!.isChapter
        || level.Hero is { IsAvailable: true } || level.isCheckpointAvailable || level.hasUnclaimedItem;

    /// <summary>Shows whether the hero still has to come.</summary>
    public void Refresh()
    {
        if (hero is not var (id, face, ribbons)) return;
        ribbons.Active = DataManager.Player?.FindHarbingerByConfigId(id) is not null;
        face.Active = !ribbons.Active;
    }

    SceneObject? PictureOf(LevelNode level)
    {
        RectTransform inside = Place.All(rim), small = Place.All(size * 0.2f);
        if (!level.campaign!.isChapter)
            return level.Hero is { IsAvailable: true } hero ? Portrait.Disc(inside, Portraits.Of(hero.id))
                : level.isCheckpointAvailable ? Marks.Mark(small, "ship")
                : level.hasUnclaimedItem ? new("Thing", small) { new Picture { Sprite = level.rewardItem!.icon, CatchesPointer = false } }
                : null;
        var row = StageExReward.Instance._table.FindLast(extra => extra.LevelIndex == level.levelState.StoryID);
        if (row is null || ProduceInfo.Instance.Find(row.Dropid[0])?.Product is not [{ list: [var kind, var id, ..] }, ..]) return null;
        return (ERewardType)kind switch
        {
            ERewardType.HeroType => HeroOrRibbons(id, inside, small),
            ERewardType.ItemType => Marks.Icon(small, ItemInfo.Instance.Find(id)!.Icon),
            ERewardType.ResourceType => Marks.Icon(small, ResourcesInfo.Instance.Find(id)!.Icon),
            _ => null,
        };
    }

    SceneObject HeroOrRibbons(int id, RectTransform inside, RectTransform small)
    {
        var (face, ribbons) = (Portrait.Disc(inside, Portraits.Of(id)), Marks.Icon(small, $"hero-{id}-ribbon"));
        hero = (id, face, ribbons);
        return new("Hero", Place.All()) { face, ribbons };
    }

    static RoundedBox Disc() => new()
    {
        Radius = RoundedBox.Round, Colour = Palette.paper, Line = 4, LineColour = Palette.ink, CatchesPointer = false,
        Shadow = new(Palette.ink.WithAlpha(0.22f), Blur: 8, Drop: 8),
    };

    protected override void OnUpdate()
    {
        var way = (float)((Time.RealNow + start) / bobTime % 2);
        Object.Children[0].Transform.LocalPosition = new(0, bob * Maths.Lerp(-1, 1, Maths.SmoothStep(0, 1, way < 1 ? way : 2 - way)), 0);
    }
}
