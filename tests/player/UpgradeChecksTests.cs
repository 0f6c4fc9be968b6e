using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Player;

/// <summary>What a player could do for his heroes.</summary>
public sealed class UpgradeChecksTests : PlayerTest
{
    static SuperUpgradesManager Upgrades => SuperUpgradesManager.Instance;

    static HarbingerData Eira => Player.FindHarbingerByConfigId(eira)!;

    public UpgradeChecksTests() => Settings.Open(null);

    static void Own(int coins, int ribbons = 0)
    {
        Player.SetAttribute(PlayerChangeKind.Gold, coins);
        Player.UpdateItem(new Item { Uuid = 900, ConfigId = Eira.chipId, Count = ribbons });
    }

    [Fact]
    public void A_lesson_needs_its_whole_price_and_a_level_above()
    {
        Own(0);
        Assert.False(Upgrades.CanUpgradeHp(Eira) || Upgrades.CanLineupUpHp());
        Own(100_000, ribbons: 1000);
        Assert.True(Upgrades.CanUpgradeHp(Eira) && Upgrades.CanUpgradeAttack(Eira) && Upgrades.CanUpgradeClass(Eira));
        Eira.UpdateFrom(new Hero
        {
            Uuid = Eira.Uuid, ConfigId = eira, StageType = (int)HeroClass.PIKEMEN, StageLevel = 1,
            HpLevel = AttributeLevelInfo.Instance.Count, AttackLevel = 1
        });
        Assert.False(Upgrades.CanUpgradeHp(Eira));
    }

    [Fact]
    public void Whom_only_a_newer_game_knows_is_kept_but_not_shown()
    {
        Player.UpdateHarbingers([Hero(199, 99, HeroClass.PIKEMEN, level: 9)]);
        Assert.NotNull(Player.FindHarbinger(199));
        var chapter = new CampaignSave { prefs = new(CampaignDifficulty.NormalMode, skipTutorial: true, allowReplays: false) };
        Assert.Equal([torvald, eira], chapter.heroes.ConvertAll(static hero => hero.id));
        Assert.Equal(2, Upgrades.GetLineupHeroes().Count);
    }

    [Fact]
    public void Only_militia_learn_a_class()
    {
        Own(100_000, ribbons: 1000);
        Assert.False(Upgrades.CanChangeClass(Eira) || Upgrades.CanFirstPromote());
        foreach (var hero in Player.GetHarbingersSorted())
            hero.UpdateFrom(new Hero
            {
                Uuid = hero.Uuid, ConfigId = hero.Id, StageType = (int)HeroClass.MILITIA, StageLevel = 1,
                HpLevel = 1, AttackLevel = 1
            });
        Assert.True(Upgrades.CanFirstPromote() && !Upgrades.CanUpgradeClass(Eira) && !Upgrades.CanUpgradeSkill(Eira));
        Assert.Equal(0, Upgrades.GetFirstAffordableJobIndex());
    }

    [Fact]
    public void Line_up_is_what_was_stored_and_the_strongest_before()
    {
        Assert.Equal(2, Upgrades.GetLineupHeroes().Count);
        StoredPreferences.SetString(PlayerPrefKey.BattleHero, 0, "nobody");
        StoredPreferences.SetString(PlayerPrefKey.BattleHero, 2, $"{Eira.Uuid}");
        StoredPreferences.SetString(PlayerPrefKey.BattleHero, 3, "4711");
        Assert.Equal([Eira], Upgrades.GetLineupHeroes());
        Assert.True(Upgrades.IsInLineup(Eira.Uuid) && !Upgrades.IsInLineup(102));
    }

    [Fact]
    public void Functions_open_with_their_island()
    {
        Assert.True(Upgrades.IsUnlocked(GameFunction.LettersAndDays) && !Upgrades.IsOnHookUnlocked());
        Player.UpdateLevels([new StoryInfo { StoryId = 2, IsWin = true, Star = { 1, 0, 0 } },
            new StoryInfo { StoryId = 3, Star = { 0, 0, 0 } }]);
        Assert.True(Upgrades.IsOnHookJustUnlocked() && !Upgrades.IsUnlocked(GameFunction.Market));
    }
}
