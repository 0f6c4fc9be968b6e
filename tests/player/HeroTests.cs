using Google.Protobuf.WellKnownTypes;
using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Player;

public sealed class HeroTests : PlayerTest
{
    static HarbingerData Eira => Player.FindHarbinger(101)!;

    [Fact]
    public void Morale_rises_by_itself_up_to_its_highest()
    {
        DataManager.SetServerTime(1_000_000);
        Eira.SetVitality(30);
        DataManager.SetServerTime(1_000_000 + 90_000);
        Assert.Equal(30 + 1.5f * ConfigInfo.Of(Setting.MoraleAMinute)[0], Eira.GetVitality(), 0.01f);
        DataManager.SetServerTime(1_000_000 + 86_400_000);
        Assert.Equal(HarbingerData.GetMaxVitality(), Eira.GetVitality());
        Assert.Equal(0, HarbingerData.CreateDisplay(torvald).GetVitality());
    }

    [Fact]
    public void What_a_morale_does_is_told_in_per_cent()
    {
        foreach (var band in VitalityInfo.Instance._table)
        {
            Eira.SetVitality(band.VitalityRange[1] + 0.1f);
            Assert.Equal((band.BgIcon, band.MoraleEffectDesc), (Eira.GetVitalityBgIcon(), Eira.GetVitalityEffectDesc()));
            var (text, value) = band switch
            {
                { AttackAdd: > 0 } => ($"+{band.AttackAdd / 10}%", $"{band.AttackAdd / 10}"),
                { NumAdd: not 0 } => ($"{band.NumAdd}", $"{band.NumAdd}"),
                _ => ("+0%", "0"),
            };
            Assert.Equal((text, value), (Eira.GetVitalityBonusText(), Eira.GetVitalityBonusValue()));
        }
    }

    [Fact]
    public void His_pictures_and_traits_follow_his_class_and_level()
    {
        var row = HeroInfo.Instance.Find(eira)!;
        foreach (var (job, level, icon, rank, open) in new[]
        {
            (HeroClass.MILITIA, 8, 3, 0, 3), (HeroClass.ARCHERY, 3, 0, 1, 1),
            (HeroClass.INFANTRY, 4, 1, 2, 2), (HeroClass.PIKEMEN, 7, 2, 3, 3),
        })
        {
            Player.UpdateHarbinger(Hero(101, eira, job, level));
            Assert.Equal((row.ClassIcon[icon], row.ClassLevelIcon[rank], open),
                (Eira.classIcon, Eira.classLevelIcon, Eira.traitUnlocked.Count(static on => on)));
        }
    }

    [Fact]
    public void Gear_is_put_down_when_a_message_names_none_but_skills_stay()
    {
        var armed = Hero(101, eira, HeroClass.PIKEMEN, 2);
        (armed.Equip, armed.Skill) = (new() { ConfigId = 2, Level = 1 }, new() { ConfigId = 4, Level = 2 });
        Player.UpdateHarbinger(armed);
        Player.UpdateHarbingerEquip(101, new() { ConfigId = 2, Level = 2 });
        Assert.Equal((ItemInfo.Instance.Find(202)!.Icon, 2, 3), (Eira.equip!.icon, Eira.equip.level, Eira.skill!.maxLevel));

        var hero = Eira.BuildHeroDefinition();
        Assert.Equal(["Class 4 2", "Skill 4 1", "Item 2 1"],
            hero.allUpgrades.Select(static upgrade => $"{upgrade.definition.Name} {upgrade.level}"));

        Player.UpdateHarbinger(Hero(101, eira, HeroClass.PIKEMEN, 2));
        Assert.Null(Eira.equip);
        Assert.NotNull(Eira.skill);
    }

    [Fact]
    public void What_comes_out_of_a_thing_that_he_uses_is_there_without_a_card()
    {
        var cards = 0;
        RewardManager.Instance.menu = (_, _, _) => cards++;
        var coins = new Reward { Type = ERewardType.ResourceType, RewardCount = 30, Resource = new() { ConfigId = 1, Count = 150 } };
        var reply = new UseItemResponse { RewardList = new() { Reward = { coins } } };
        new UseItemCommand(101, 5).HandleSuccess(new() { Detail = Any.Pack(reply) });
        Assert.Equal((150, 0), (Player.GetGold().count, cards));
    }

    [Fact]
    public void A_battle_knows_how_strong_he_is()
    {
        scene.Add(HeroFigures.Studio());
        Player.UpdateHarbinger(Hero(101, eira, HeroClass.PIKEMEN, level: 3));
        var hero = HarbingerData.BuildBattleHeroDefinition(
            new() { HeroUuid = 101, AttackLevel = 4, HpLevel = 2, Morale = 99.5f, CharacterId = { 14, 2, 999 } }, attackAddition: 1000)!;
        var (levels, classes) = (AttributeLevelInfo.Instance, ClassLevelInfo.Instance.Find(3)!);
        Assert.Equal(1 + levels.Find(2)!.HpAdd / 1000f + classes.HpAdd / 1000f, hero.hpMultiplier, 0.0001f);
        Assert.Equal((1 + levels.Find(4)!.AttackAdd / 1000f + classes.AttackAdd / 1000f) * (1000 + VitalityInfo.Of(99)!.AttackAdd) / 1000f,
            hero.attackMultiplier, 0.0001f);
        Assert.Equal([2, 14], hero.extraUpgrades.Select(static trait => trait.definition.ConfigId));
        Assert.Equal(99, hero.battleVitality);
        Assert.Null(HarbingerData.BuildBattleHeroDefinition(new() { HeroUuid = 5 }, 1000));

        // Squads take no notice of a hero who is strong in one thing only, and so of his first lesson.
        Player.UpdateHarbinger(Hero(101, eira, HeroClass.PIKEMEN, level: 1));
        var beginner = HarbingerData.BuildBattleHeroDefinition(new() { HeroUuid = 101, AttackLevel = 1, HpLevel = 1, Morale = 50 }, 1000);
        Assert.True(beginner is { hpMultiplier: > 1, attackMultiplier: > 1 });
    }

    [Fact]
    public void He_rests_after_his_battles_and_dies_once()
    {
        var hero = new HeroDefinition(7) { recruited = true };
        Assert.True(hero.CanFight);
        hero.sortiesUsed = 1;
        Assert.True(hero is { CanFight: false, IsFatigued: true, HasSpareSorties: false });
        hero.sortiesAllowed = 3;
        Assert.True(hero is { CanFight: true, HasSpareSorties: true });
        var dead = Profile.user.stats.heroesDied;
        hero.SetAlive(false);
        hero.SetAlive(false);
        Assert.Equal(dead + 1, Profile.user.stats.heroesDied);
        Assert.True(hero is { IsOnRoster: false, IsAvailable: false, CanFight: false, IsFatigued: false });
        Assert.Equal("[7]  : Militia, [0 coins] (dead)", hero.ToString());
    }

    [Fact]
    public void Upgrades_are_bought_level_by_level_and_may_be_cheaper()
    {
        HeroUpgradeType things = new() { typeEnum = HeroUpgradeTypeEnum.Item }, traits = new() { typeEnum = HeroUpgradeTypeEnum.Trait };
        HeroUpgradeDefinition horn = new() { Name = "Horn", upgradeType = things, levels = [new(10), new(20), new(30)] },
            pot = new() { Name = "Pot", upgradeType = things };
        HeroUpgradeDefinition after = new() { Name = "After", upgradeType = traits, prerequisite = horn };
        var hero = new HeroDefinition(7) { discount = 0.25f, discountType = HeroUpgradeTypeEnum.Item };
        var wallet = new Wallet { Balance = 24 };

        Assert.False(after.IsAvailableTo(hero));
        Assert.False(horn.CanPurchaseLevel(hero, 1));
        Assert.True(hero.BuyUpgrade(horn, 0, wallet));
        Assert.True(hero.BuyUpgrade(horn, 1, wallet));
        Assert.False(hero.BuyUpgrade(horn, 2, wallet));
        Assert.Equal((1, 1), (wallet.Balance, hero.GetUpgradeLevel(horn)));      // 24 coins − 8 − 15
        Assert.True(horn.CanPurchaseLevel(hero, 2) && !horn.CanPurchaseLevel(hero, 3)
            && after.IsAvailableTo(hero) && !pot.IsAvailableTo(hero));
        Assert.Throws<NotImplementedException>(() => hero.BuyUpgrade(after, 0, wallet));
        hero.discount = 2;
        Assert.Equal(0, hero.GetPrice(horn, 2));
    }

    [Fact]
    public void His_campaign_remembers_what_he_has_been_through()
    {
        var campaign = Profile.StartNewCampaign(3);
        campaign.FindHero(torvald)!.sortiesUsed = 1;
        Player.UpdateHarbinger(Hero(102, torvald, HeroClass.INFANTRY, level: 7));
        var hero = campaign.FindHero(torvald)!;
        Assert.Equal((1, 7), (hero.sortiesUsed, hero.classUpgrade!.level));
        Assert.True(campaign.AnyHeroFlagged);
    }

    [Fact]
    public void The_cheapest_and_the_best_next_step_are_found()
    {
        var hero = Eira.BuildHeroDefinition();
        Assert.True(hero.FindCheapestUpgrade(out var cheapest, out _, out var least));
        Assert.True(hero.BestUpgradeCostWithin(100_000) >= least);
        Assert.Equal(-1, hero.BestUpgradeCostWithin(least - 1));
        Assert.Equal(least, hero.GetPrice(cheapest!, hero.GetUpgradeLevel(cheapest!) + 1));
        hero.SetAlive(false);
        Assert.Equal(int.MaxValue, hero.CheapestUpgradeCost());
    }
}
