namespace Varnhold.Skerrywar.Server;

/// <summary>How heroes join, learn, dress and tire.</summary>
static class Heroes
{
    public static OwnedHero Find(Turn turn, long uuid) =>
        turn.player.heroes.Find(hero => hero.uuid == uuid) ?? throw new Refusal(Reason.NotOwned);

    public static Hero ToMessage(Turn turn, OwnedHero hero) => new()
    {
        Uuid = hero.uuid,
        ConfigId = hero.id,
        StageType = (int)hero.job,
        StageLevel = hero.classLevel,
        HpLevel = hero.hpLevel,
        AttackLevel = hero.attackLevel,
        Equip = hero.EquipMessage(),
        Skill = hero.SkillMessage(),
        Morale = Mood(turn, hero),
    };

    // Joining

    /// <summary>Lets a hero join the player. He has learnt as much as those who usually fight, to take the place of one.</summary>
    public static OwnedHero Join(Turn turn, int id)
    {
        var others = turn.player.heroes;
        var jobs = ConfigInfo.Of(Setting.FirstClasses);
        var hero = new OwnedHero
        {
            uuid = turn.player.NewUuid(),
            id = id,
            job = id <= jobs.Count ? (HeroClass)jobs[id - 1] : HeroClass.MILITIA,
            hpLevel = Average(static other => other.hpLevel),
            attackLevel = Average(static other => other.attackLevel),
            mood = Turn.Setting(Setting.BestMorale),
            moodTime = turn.now,
        };
        if (hero.job != HeroClass.MILITIA)
        {
            hero.classLevel = Average(static other => other.classLevel);
            var skillLevel = Turn.Setting(Setting.FirstSkillLevel);
            if (skillLevel > 0) (hero.skill, hero.skillLevel) = (SkillOf(hero.job), skillLevel);
        }
        var gear = ConfigInfo.Of(Setting.FirstGear).ElementAtOrDefault(id - 1);
        if (gear > 0) (hero.equip, hero.equipLevel) = (gear, 1);
        others.Add(hero);
        turn.Note(ERewardType.HeroType, id, 1);
        return hero;

        int Average(Func<OwnedHero, int> level) =>
            others.Count == 0 ? 1 : (int)Math.Round(others.Select(level).OrderDescending().Take(Conditions.mostHeroes).Average());
    }

    public static HeroCompoundResponse Compound(Turn turn, HeroCompoundRequest request)
    {
        _ = HeroInfo.Instance.Find(request.HeroConfigId) ?? throw new Refusal(Reason.Failed);
        if (turn.player.heroes.Exists(hero => hero.id == request.HeroConfigId)) throw new Refusal(Reason.TakenAlready);
        turn.Pay([Prices.OfHero(request.HeroConfigId)]);
        return new HeroCompoundResponse { Hero = ToMessage(turn, Join(turn, request.HeroConfigId)) };
    }

    public static GetAllHeroInfoResponse All(Turn turn) => new() { Hero = { turn.player.heroes.Select(hero => ToMessage(turn, hero)) } };

    // Learning

    public static UpgradeHpResponse UpgradeHp(Turn turn, UpgradeHpRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        PayAttribute(turn, hero, hero.hpLevel);
        hero.hpLevel++;
        return new UpgradeHpResponse { Hero = ToMessage(turn, hero) };
    }

    public static UpgradeAttackResponse UpgradeAttack(Turn turn, UpgradeAttackRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        PayAttribute(turn, hero, hero.attackLevel);
        hero.attackLevel++;
        return new UpgradeAttackResponse { Hero = ToMessage(turn, hero) };
    }

    static void PayAttribute(Turn turn, OwnedHero hero, int level) =>
        turn.Pay(Prices.OfAttribute(hero.id, level) ?? throw new Refusal(Reason.TopLevel));

    public static UpgradeStageResponse UpgradeStage(Turn turn, UpgradeStageRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        if (hero.job == HeroClass.MILITIA) throw new Refusal(Reason.HeroNotReady);
        turn.Pay(Prices.OfClassLevel(hero.id, hero.job, hero.classLevel) ?? throw new Refusal(Reason.TopLevel));
        hero.classLevel++;
        return new UpgradeStageResponse { Hero = ToMessage(turn, hero) };
    }

    /// <summary>Lets a militiaman learn a class. A hero who has one changes it with an item.</summary>
    public static UpgradeJobResponse UpgradeJob(Turn turn, UpgradeJobRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        var price = Prices.OfClass(hero.id, (HeroClass)request.JobId) ?? throw new Refusal(Reason.Failed);
        if (hero.job != HeroClass.MILITIA) throw new Refusal(Reason.HeroNotReady);
        turn.Pay(price);
        (hero.job, hero.classLevel) = ((HeroClass)request.JobId, 1);
        return new UpgradeJobResponse { Hero = ToMessage(turn, hero) };
    }

    public static UpgradeSkillResponse UpgradeSkill(Turn turn, UpgradeSkillRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        if (hero.job == HeroClass.MILITIA) throw new Refusal(Reason.HeroNotReady);
        var skill = hero.skill != 0 ? hero.skill : SkillOf(hero.job);
        if (request.SkillId != skill) throw new Refusal(Reason.Failed);

        var price = Prices.OfSkill(skill, hero.skillLevel) ?? throw new Refusal(Reason.TopLevel);
        if (!Conditions.IsSkillOpen(skill, hero.skillLevel + 1, hero.classLevel,
            turn.player.HasWon)) throw new Refusal(Reason.HeroNotReady);
        turn.Pay(price);
        (hero.skill, hero.skillLevel) = (skill, hero.skillLevel + 1);
        return new UpgradeSkillResponse { HeroUuid = hero.uuid, Skill = hero.SkillMessage() };
    }

    static int SkillOf(HeroClass job) => ClassJobInfo.Instance.Find((int)job)!.Skill;

    // Gear and other items

    /// <summary>What the next level of the hero's gear costs him.</summary>
    public static Thing[]? PriceOfGear(OwnedHero hero) =>
        Prices.OfGear(hero.equip, hero.equipLevel, Conditions.TraitsOf(hero.id, hero.classLevel).Contains(Prices.handy));

    public static UpgradeEquipResponse UpgradeEquip(Turn turn, UpgradeEquipRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        if (hero.equip == 0 || hero.equip != request.EquipId) throw new Refusal(Reason.HeroNotReady);
        turn.Pay(PriceOfGear(hero) ?? throw new Refusal(Reason.TopLevel));
        hero.equipLevel++;
        return new UpgradeEquipResponse { HeroUuid = hero.uuid, Equip = hero.EquipMessage() };
    }

    public static UseItemResponse UseItem(Turn turn, UseItemRequest request)
    {
        var hero = Find(turn, request.HeroUuid);
        var item = ItemInfo.Instance.Find(request.ItemId);
        if (item is null || request.Count != 1) throw new Refusal(Reason.Failed);

        var reply = new UseItemResponse();
        if (item.UseType == ItemKind.Gear)
        {
            if (hero.equip != 0) throw new Refusal(Reason.HeroNotReady);
            (hero.equip, hero.equipLevel) = (request.ItemId / 100, request.ItemId % 100);
            reply.Equip = hero.EquipMessage();
        }
        else if (item.UseEffectType == ItemEffect.ChangesClass)
        {
            if (hero.job == HeroClass.MILITIA) throw new Refusal(Reason.HeroNotReady);
            hero.job = Growth.ClassAfter(hero.job);
            if (hero.skill != 0) hero.skill = SkillOf(hero.job);
            reply.Hero = ToMessage(turn, hero);
        }
        else if (item.UseEffectType == ItemEffect.Cheers)
        {
            // It would be gone for nothing
            if (Mood(turn, hero) >= Turn.Setting(Setting.BestMorale)) throw new Refusal(Reason.HeroNotReady);
            SetMood(turn, hero, Mood(turn, hero) + Turn.Setting(Setting.FishSoup));
            reply.Hero = ToMessage(turn, hero);
        }
        else throw new Refusal(Reason.Failed);
        turn.Pay([new(ERewardType.ItemType, request.ItemId, 1)], Reason.NotOwned);
        return reply;
    }

    // Mood, which battles cost and time brings back

    public static float Mood(Turn turn, OwnedHero hero) => turn.Has(PrivilegeKind.UnlimitedVitality) ? Turn.Setting(Setting.BestMorale)
        : Growth.Morale(hero.mood, turn.now - turn.Since(hero.moodTime), turn.now);

    public static void SetMood(Turn turn, OwnedHero hero, float mood) =>
        (hero.mood, hero.moodTime) = (Math.Clamp(mood, 0, Turn.Setting(Setting.BestMorale)), turn.now);

    /// <param name="isWon">Whether the battle was won. After a lost one nobody is so tired that he would fight worse in the next.</param>
    public static void Tire(Turn turn, OwnedHero hero, Strain strain, bool isWon)
    {
        var before = Mood(turn, hero);
        var least = isWon ? 0 : Math.Min(before, VitalityInfo.Instance.Find(1)!.VitalityRange[1]);
        SetMood(turn, hero, Math.Max(least, before - Growth.MoraleLost(hero.job, strain.deaths, strain.isLost, strain.attacks)));
    }
}
