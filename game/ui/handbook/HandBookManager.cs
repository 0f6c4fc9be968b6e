using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Knows what the handbook says of heroes and gear: who belongs to the player, and who can be called.</summary>
public static class HandBookManager
{
    static readonly OneRequest call = new();

    /// <summary>How many ribbons bring a hero.</summary>
    public static int RibbonsToCall => ConfigInfo.Of(Setting.RibbonsOfHero)[0];

    public static long RibbonsOf(PlayerData player, HeroInfoItem hero) => player.CountItems(hero.ChipId);

    public static bool CanCall(PlayerData player, HeroInfoItem hero) =>
        player.FindHarbingerByConfigId(hero.number) is null && RibbonsOf(player, hero) >= RibbonsToCall;

    public static bool CanAnyHeroCombine() =>
        DataManager.Player is { } player && HeroInfo.Instance._table.Exists(hero => CanCall(player, hero));

    /// <summary>Whether the player has a piece of gear at any level, or a hero wears it.</summary>
    public static bool IsEquipOwned(PlayerData player, EquipInfoItem gear) =>
        gear.Levels.Exists(level => player.FindItem(level) is not null)
            || player.GetHarbingersSorted().Exists(hero => hero.equip?.Id == gear.number);

    /// <summary>The island that brings a hero or a thing when it is held for the first time, if there is one.</summary>
    public static LevelInfoItem? IslandWith(ERewardType kind, int id)
    {
        var extra = StageExReward.Instance._table.Find(extra => extra.Dropid.Exists(parcel =>
            ProduceInfo.Instance.Find(parcel)?.Product is [{ list: var first }, ..] && first[0] == (int)kind && first[1] == id));
        return extra is null ? null : LevelInfo.Instance.Find(extra.LevelIndex);
    }

    /// <summary>Calls a hero for his ribbons, unless the server still thinks about the last call.</summary>
    public static void RequestCompose(int hero) => call.Send(new HeroCompoundCommand(hero));

    /// <summary>Opens the handbook at a hero or a piece of gear.</summary>
    public static void OpenAt(int id, HandBookPage page)
    {
        HandBookUI.instance.Select(id, page);
        HandBookUI.instance.OpenMenu();
    }
}
