using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

using Islands = Varnhold.Skerrywar.Server.Islands;
using Player = Varnhold.Skerrywar.Server.Player;

/// <summary>Heroes learn for coins, and for what else it takes.</summary>
public sealed class LearningTests : ServerTest
{
    readonly Turn turn = new(new Player { uid = 1 }, 2_000_000_000_000);

    public LearningTests()
    {
        Assert.True(server.ready.Result);       // the tables are there then
        Newcomers.Equip(turn);
        turn.player.resources[1] = 100_000;
        foreach (var hero in turn.player.heroes) hero.skill = hero.skillLevel = hero.equip = hero.equipLevel = 0;    // they come with some
    }

    OwnedHero Hero => turn.player.heroes[0];

    Reason? Refused(Action command)
    {
        try { command(); }
        catch (Refusal refusal) { return refusal.reason; }
        return null;
    }

    [Fact]
    public void A_militiaman_learns_a_class_then_its_skill_as_he_rises()
    {
        Hero.job = Proto.HeroClass.MILITIA;
        var skill = new UpgradeSkillRequest { HeroUuid = Hero.uuid, SkillId = 3 };
        Assert.Equal(Reason.HeroNotReady, Refused(() => Heroes.UpgradeStage(turn, new() { HeroUuid = Hero.uuid })));
        Assert.Equal(Reason.HeroNotReady, Refused(() => Heroes.UpgradeSkill(turn, skill)));
        Heroes.UpgradeJob(turn, new() { HeroUuid = Hero.uuid, JobId = 3 });
        Assert.Equal(Reason.HeroNotReady, Refused(() => Heroes.UpgradeJob(turn, new() { HeroUuid = Hero.uuid, JobId = 2 })));
        Assert.Equal(99_960, turn.player.resources[1]);

        Assert.Equal(1, Heroes.UpgradeSkill(turn, skill).Skill.Level);
        Assert.Equal(Reason.HeroNotReady, Refused(() => Heroes.UpgradeSkill(turn, skill)));        // the second level takes class level 3
        Heroes.UpgradeStage(turn, new() { HeroUuid = Hero.uuid });
        Assert.Equal(3, Heroes.UpgradeStage(turn, new() { HeroUuid = Hero.uuid }).Hero.StageLevel);
        Assert.Equal(Reason.TooLittle, Refused(() => Heroes.UpgradeSkill(turn, skill)));
        turn.player.resources[4] = 15;
        Assert.Equal(2, Heroes.UpgradeSkill(turn, skill).Skill.Level);
        Assert.Equal(0, turn.player.resources[4]);

        turn.Give(new Thing(ERewardType.ItemType, 4, 1));
        var changed = Heroes.UseItem(turn, new() { HeroUuid = Hero.uuid, ItemId = 4, Count = 1 }).Hero;
        Assert.Equal((4, 3, 4, 2), (changed.StageType, changed.StageLevel, changed.Skill.ConfigId, changed.Skill.Level));
    }

    [Fact]
    public void Strength_rises_to_its_top()
    {
        turn.Give(new Thing(ERewardType.ItemType, 11, 6));     // the last steps take ribbons
        for (var level = 2; level <= 10; level++) Assert.Equal(level, Heroes.UpgradeHp(turn, new() { HeroUuid = Hero.uuid }).Hero.HpLevel);
        Assert.Equal(Reason.TopLevel, Refused(() => Heroes.UpgradeHp(turn, new() { HeroUuid = Hero.uuid })));
        Assert.DoesNotContain(turn.player.items, static item => item.id == 11);
    }

    [Fact]
    public void Gear_is_worn_and_mended_by_one_hero()
    {
        turn.Give(new Thing(ERewardType.ItemType, 101, 1));
        var wear = new UseItemRequest { HeroUuid = Hero.uuid, ItemId = 101, Count = 1 };
        Assert.Equal((1, 1), (Heroes.UseItem(turn, wear).Equip.ConfigId, Hero.equipLevel));
        wear.HeroUuid = turn.player.heroes[1].uuid;
        Assert.Equal(Reason.NotOwned, Refused(() => Heroes.UseItem(turn, wear)));
        turn.player.resources[4] = 60;
        Heroes.UpgradeEquip(turn, new() { HeroUuid = Hero.uuid, EquipId = 1 });
        Assert.Equal(3, Heroes.UpgradeEquip(turn, new() { HeroUuid = Hero.uuid, EquipId = 1 }).Equip.Level);
        Assert.Equal(Reason.TopLevel, Refused(() => Heroes.UpgradeEquip(turn, new() { HeroUuid = Hero.uuid, EquipId = 1 })));
    }

    [Fact]
    public void Nobody_eats_soup_for_nothing()
    {
        turn.Give(new Thing(ERewardType.ItemType, 5, 2));
        var eat = new UseItemRequest { HeroUuid = Hero.uuid, ItemId = 5, Count = 1 };
        Hero.mood = 30;
        Assert.Equal(80, Heroes.UseItem(turn, eat).Hero.Morale);
        Hero.mood = 100;
        Assert.Equal(Reason.HeroNotReady, Refused(() => Heroes.UseItem(turn, eat)));
        Assert.Equal(1, turn.Amount(5));
    }

    /// <summary>Whoever was away for a whole season finds thirty gifts in one letter.</summary>
    [Fact]
    public void What_a_season_has_left_comes_as_few_things()
    {
        (turn.player.pass.level, turn.player.pass.ends) = (30, turn.now);
        Passes.BeginDay(turn);
        var gifts = turn.player.letters[^1].things;
        Assert.Equal(gifts.Count, gifts.DistinctBy(static gift => (gift.kind, gift.id)).Count());
        Assert.True(gifts.Count < 10);
    }

    [Fact]
    public void Who_is_handy_saves_a_quarter_of_the_runes_for_gear()
    {
        (Hero.id, Hero.classLevel, Hero.equip, Hero.equipLevel, turn.player.resources[4]) = (12, 3, 1, 1, 60);
        Heroes.UpgradeEquip(turn, new() { HeroUuid = Hero.uuid, EquipId = 1 });
        Assert.Equal(60 - 15, turn.player.resources[4]);    // his class has yet to wake that trait
        Hero.classLevel = 4;
        Heroes.UpgradeEquip(turn, new() { HeroUuid = Hero.uuid, EquipId = 1 });
        Assert.Equal(60 - 15 - 34, turn.player.resources[4]);    // instead of 45
    }

    [Fact]
    public void Ribbons_bring_a_hero_who_is_as_far_as_the_others()
    {
        foreach (var hero in turn.player.heroes) hero.attackLevel = 4;
        Assert.Equal(Reason.TooLittle, Refused(() => Heroes.Compound(turn, new() { HeroConfigId = 5 })));
        turn.Give(new Thing(ERewardType.ItemType, 15, 21));
        var joined = Heroes.Compound(turn, new() { HeroConfigId = 5 }).Hero;
        Assert.Equal((5, 4, 1, (int)Proto.HeroClass.PIKEMEN), (joined.ConfigId, joined.AttackLevel, joined.HpLevel, joined.StageType));
        Assert.Equal(Reason.TakenAlready, Refused(() => Heroes.Compound(turn, new() { HeroConfigId = 5 })));

        turn.Give(new Thing(ERewardType.HeroType, 5, 1));      // who is here already sends ribbons
        Assert.Equal(21, turn.Amount(15));
    }

    [Fact]
    public void Villages_send_coins_up_to_their_limit()
    {
        var later = new Turn(turn.player, turn.now + 100 * 3_600_000L);
        turn.player.islands[1].houses = [10, 10, 10];                      // 12 coins each half hour
        Assert.Equal(0, Islands.Villages(later).GetGold);
        turn.player.islands[2] = new() { stars = [1, 0, 0], isWon = true };
        Assert.Equal(12, Islands.Villages(later).GetGold);
        Assert.Equal(8 * 2 * 12, Islands.Collect(later).Reward.Reward[0].RewardCount);
        Assert.Empty(Islands.Collect(later).Reward.Reward);
    }

    /// <summary>Barns that were full of nothing before there was a harvest don't stay so.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]     // he was caught in that by an older server
    public void A_harvest_begins_whenever_its_island_is_won(bool isCounted)
    {
        turn.player.islands[1].houses = [10, 10, 10];
        if (isCounted) Islands.Count(Later(20));
        else turn.player.villages.countedUntil = turn.now + 20 * 3_600_000L;
        turn.player.islands[2] = new() { stars = [1, 0, 0], isWon = true };
        Islands.Villages(Later(20));
        Assert.Equal(6 * 2 * 12, Islands.Collect(Later(26)).Reward.Reward[0].RewardCount);

        Turn Later(int hours) => new(turn.player, turn.now + hours * 3_600_000L);
    }

    [Fact]
    public void A_chapter_opens_with_its_stars_and_its_last_island()
    {
        var next = new GetNextChapterRequest { ChapterID = 2 };
        for (var island = 1; island <= 10; island++)
        {
            Assert.Equal(Reason.IslandClosed, Refused(() => Islands.OpenChapter(turn, next)));
            turn.player.islands[island].isWon = true;
            turn.player.islands[island].stars = [1, 0, 0];
            Islands.OpenWays(turn.player);
        }
        Assert.Equal(Reason.TooFewStars, Refused(() => Islands.OpenChapter(turn, next)));
        Assert.Equal(Reason.IslandClosed, Refused(() => Islands.Find(turn, 11)));
        turn.player.islands[1].stars = [1, 1, 1];
        Assert.Equal(2, Islands.OpenChapter(turn, next).ChapterID);
        Assert.NotNull(Islands.Find(turn, 11).record);
    }
}
