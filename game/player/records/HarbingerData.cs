using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A hero whom the player has, as the server knows him, with what the tables say about him.</summary>
public sealed class HarbingerData : UuidRecord, IComparable<HarbingerData>
{
    /// <summary>Who has this trait wears a helmet. It only comes along with another one, and has no picture of its own.</summary>
    public const int thickArmour = 12;

    readonly ChangeListeners<HarbingerData, HarbingerAttr> listeners = new("Harbinger");
    int level;

    /// <summary>The hero's morale at <see cref="vitalityTime"/>, which is in the server's milliseconds.</summary>
    float vitality;

    long vitalityTime;

    public EquipData? equip { get; private set; }
    public SkillData? skill { get; private set; }

    public HeroClass classJob { get; private set; }
    public int classLevel { get; private set; }
    public int hpLevel { get; private set; }
    public int attackLevel { get; private set; }

    /// <summary>All that he has learnt and carries, as one number that grows with each lesson.</summary>
    public int learntLevels =>
        (classJob == HeroClass.MILITIA ? 0 : classLevel) + hpLevel + attackLevel + (skill?.level ?? 0) + (equip?.level ?? 0);

    public int maxClassLevel { get; private set; }
    public int maxHpLevel { get; private set; }
    public int maxAttackLevel { get; private set; }

    /// <summary>The term of the hero's name.</summary>
    public string name { get; private set; } = "";

    // Pictures
    public string sprite { get; private set; } = "";
    public string spriteBg { get; private set; } = "";
    public string headBg { get; private set; } = "";
    public string arrayHeadBg { get; private set; } = "";
    public string bg { get; private set; } = "";
    public string flagBg { get; private set; } = "";
    public string flagIcon { get; private set; } = "";
    public string classIcon { get; private set; } = "";
    public string classLevelIcon { get; private set; } = "";
    public string moraleIcon { get; private set; } = "";

    /// <summary>Terms that say what the hero's traits do, and what opens them.</summary>
    public List<string> traitsDesc { get; private set; } = [];

    public List<string> traitsLockDesc { get; private set; } = [];

    public List<bool> traitUnlocked { get; private set; } = [];

    /// <summary>The item that the hero's ribbons are.</summary>
    public int chipId { get; private set; }

    /// <summary>The number of the hero's voice: see <see cref="HeroVoice.index"/>.</summary>
    public int voiceId { get; private set; }

    public string moraleColor { get; private set; } = "";
    public string bgColor { get; private set; } = "";

    public HarbingerData(Protocol.Hero hero) : base(hero.ConfigId, hero.Uuid, InfoKind.Hero) => UpdateFrom(hero);

    HarbingerData(int configId) : base(configId, 0, InfoKind.Hero)
    {
        classJob = HeroClass.MILITIA;
        LoadConfig();
    }

    /// <summary>Makes a record to be shown, of a hero whom the player need not have.</summary>
    public static HarbingerData CreateDisplay(int configId) => new(configId);

    /// <returns>The record; null, with a line in the log, if the message makes no sense.</returns>
    public static HarbingerData? Build(Protocol.Hero? hero)
    {
        var wrong = hero is null ? "(itemData == null)"
            : hero.Uuid <= 0 ? "harbingerData.Uuid <= 0"
            : hero.ConfigId <= 0 ? "harbingerData.configId <= 0" : null;
        if (wrong is null) return new(hero!);
        LoggerHelper.Error("Try Build HarbingerData but Proto Data Invalid. " + wrong);
        return null;
    }

    public void UpdateFrom(Protocol.Hero hero)
    {
        UpdateEquip(hero.Equip);
        UpdateSkill(hero.Skill);
        if (hero.StageType > 0) classJob = (HeroClass)hero.StageType;
        (classLevel, hpLevel, attackLevel) = (hero.StageLevel, hero.HpLevel, hero.AttackLevel);
        maxClassLevel = ClassLevelInfo.Instance._table.Count(row => row.Class == hero.StageType);
        maxHpLevel = maxAttackLevel = AttributeLevelInfo.Instance.Count;
        SetVitality(hero.Morale);
        LoadConfig();
    }

    /// <param name="message">The new gear; none if the hero puts his down.</param>
    public void UpdateEquip(Protocol.Equip? message)
    {
        if (message is null) equip = null;
        else if (equip?.Id == message.ConfigId) equip.UpdateFrom(message);
        else equip = new(message);
    }

    /// <param name="message">The new state of the skill; none if nothing changes.</param>
    public void UpdateSkill(Protocol.Skill? message)
    {
        if (message is not null) skill = new(message);
    }

    void LoadConfig()
    {
        if (HeroInfo.Instance.Find(Id) is not { } row)
        {
            LoggerHelper.Error($"The table of heroes has no hero {Id}");
            return;
        }
        (name, sprite, spriteBg, headBg, arrayHeadBg) = (row.Name, row.Sprite, row.SpriteBg, row.HeadBg, row.ArrayHeadBg);
        (bg, flagBg, flagIcon, moraleIcon) = (row.Bg, row.FlagBg, row.FlagIcon, row.MoraleIcon);
        (chipId, voiceId, moraleColor, bgColor) = (row.ChipId, row.VoiceId, row.MoralesColor, row.BgColor);
        (traitsDesc, traitsLockDesc) = (row.TraitesDesc, row.TraitesLockDesc);
        classIcon = classJob switch
        {
            HeroClass.ARCHERY => row.ClassIcon[0],
            HeroClass.INFANTRY => row.ClassIcon[1],
            HeroClass.PIKEMEN => row.ClassIcon[2],
            HeroClass.MILITIA => row.ClassIcon[3],
            _ => classIcon,
        };
        classLevelIcon = row.ClassLevelIcon[classJob == HeroClass.MILITIA ? 0 : classLevel <= 3 ? 1 : classLevel <= 6 ? 2 : 3];
        traitUnlocked = [.. row.TraitesLock.Where(condition => condition!.list[0] == 1)
            .Select(condition => classLevel >= condition!.list[1])];
    }

    // Morale

    /// <summary>Sets the hero's present morale. From here on it rises again.</summary>
    public void SetVitality(float value)
    {
        (vitality, vitalityTime) = (value, ServerClock.NowMs);
        DataManager.Player?.NotifyChanged(PlayerChangeKind.HeroVitality, 0, 0);
    }

    public float GetVitality()
    {
        if (PrivilegeManager.HasPrivilege(PrivilegeKind.UnlimitedVitality)) return GetMaxVitality();
        return Protocol.Growth.Morale(vitality, vitalityTime >= 1 ? vitalityTime : ServerClock.NowMs, ServerClock.NowMs);
    }

    public static int GetMaxVitality()
    {
        if (ConfigInfo.Instance.Find((int)Setting.BestMorale) is { } row) return row.Params[0];
        LoggerHelper.Error("Found No MaxVitiality Config Index 6");
        return 1;
    }

    /// <summary>Says how fast morale comes back.</summary>
    public static Words MoraleRises => new Words("HEROES/MORALE_RISES").With("1", $"{ConfigInfo.Of(Setting.MoraleAMinute)[0]}");

    /// <summary>The row of the table for the present morale, which says what it does.</summary>
    VitalityInfoItem? Band => VitalityInfo.Of(GetVitality());

    /// <summary>Whether his squad would be short of people, so low is his morale.</summary>
    public bool isTired => Band is { NumAdd: < 0 };

    public string GetVitalityBgIcon() => Band?.BgIcon ?? "";

    public string GetVitalityMoraleIcon() => Band?.MoraleIcon ?? "";

    /// <summary>The term for what the present morale does. The next one says how good it is.</summary>
    public string GetVitalityEffectDesc() => Band?.MoraleEffectDesc ?? "";

    public string GetVitalityEvaluateDesc() => Band?.MoraleEvaluateDesc ?? "";

    public Colour GetVitalityColor() => Band is { } band ? Colour.Hex(band.Color) : Colour.White;

    public string GetVitalityBonusText() => Band switch
    {
        null => "",
        { AttackAdd: 0, NumAdd: not 0 } band => Text(band.NumAdd),
        var band => $"+{Text(band.AttackAdd / 10)}%",
    };

    public string GetVitalityBonusValue() => Band switch
    {
        null => "",
        { AttackAdd: 0 } band => Text(band.NumAdd),
        var band => Text(band.AttackAdd / 10),
    };

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    public Colour GetMoraleColor() => Colour.Hex(moraleColor);

    public Colour GetBgColor() => Colour.Hex(bgColor);

    // For the campaign and its battles

    public HeroUpgradeDefinitionWithLevel GetClassUpgrade() =>
        HeroUpgrades.All.FirstOrDefault(upgrade => upgrade.typeEnum == HeroUpgradeTypeEnum.Class
            && upgrade.type == (int)classJob) is { } found
            ? new(found, classLevel) : default;

    public HeroVoice? voice => Assets.All<HeroVoice>().FirstOrDefault(voice => voice.index == voiceId);

    /// <summary>Lets the hero answer a player who has chosen him from his pictures.</summary>
    public void Answer() => AudioEventWrapper.PostEvent(voice?.portraitSelectAudio ?? "UI/InGame/UnitSelect");

    /// <param name="hasThickArmour">Then he wears a helmet, also if he usually goes bareheaded.</param>
    public HeroDefinition BuildHeroDefinition(bool hasThickArmour = false)
    {
        var hero = new HeroDefinition(Id)
        {
            color = GetBgColor(), nameTerm = name, harbinger = this,
            voice = voice,
        };
        var face = UI.Portraits.Of(Id);
        hero.properties.Remember(hasThickArmour && face.helmet is null ? face with { helmet = "helmet-cap", cut = null } : face);
        Train(hero);
        return hero;
    }

    /// <summary>Gives a hero of the campaign the upgrades that this record lists, unless he has them already.</summary>
    public void Train(HeroDefinition hero)
    {
        // Gear and skills count their levels from 1 in the records, and from 0 in the campaign.
        var (classes, item) = (GetClassUpgrade(), equip?.GetDefinitionWithLevel() ?? default);
        var carried = item with { level = item.level - 1 };
        var learnt = new HeroUpgradeDefinitionWithLevel(skill?.definition, (skill?.level ?? 0) - 1);
        if (hero.recruited && Has(hero.classUpgrade, classes) && Has(hero.itemUpgrade, carried) && Has(hero.skillUpgrade, learnt)) return;
        hero.SetUpgrades(isRecruited: true, trait: null, classes, carried);
        hero.SetSkillUpgrade(learnt.def, learnt.level);

        static bool Has(SerializableHeroUpgrade? own, HeroUpgradeDefinitionWithLevel wanted) =>
            own?.definition == wanted.def && (own is null || own.level == wanted.level);
    }

    /// <summary>Makes the hero who goes into a battle.</summary>
    /// <param name="attackAddition">Strength of his attack, per mille: 1000 by itself, more after a film.</param>
    /// <returns>The hero; null, with a line in the log, if the player doesn't have him.</returns>
    public static HeroDefinition? BuildBattleHeroDefinition(Protocol.BattleHero message, int attackAddition)
    {
        if (DataManager.Player?.FindHarbinger(message.HeroUuid) is not { } owned)
        {
            LoggerHelper.Error("Found No Hero Data By Battle Hero Id = " + message.HeroUuid);
            return null;
        }
        var hero = owned.BuildHeroDefinition(message.CharacterId.Contains(thickArmour));
        hero.stats = null;
        foreach (var number in message.CharacterId.Order())
            if (new TraitItemEntry(number).traitDefinition is { } trait && trait != hero.traitUpgrade?.definition)
                hero.SetExtraUpgrade(trait, 0);
        ShowFigure(hero);
        owned.SetVitality(message.Morale);
        owned.Strengthen(hero, message.HpLevel, message.AttackLevel, (int)message.Morale, attackAddition);
        return hero;
    }

    /// <summary>Lets a hero go into a battle in his figure from the campaign. One who has joined since it began gets his now.</summary>
    static void ShowFigure(HeroDefinition hero)
    {
        var stored = Profile.campaign?.FindHero(hero.id);
        var figure = stored?.monoHero.Alive() ?? HeroGeneratorUI.Instance.CreateFigure();
        stored?.monoHero = figure;
        figure.Show(hero, hero.id);
        figure.Paint();
    }

    /// <summary>Gives a hero the strength that comes from his levels and his mood.</summary>
    public void Strengthen(HeroDefinition hero) => Strengthen(hero, hpLevel, attackLevel, (int)GetVitality(), Protocol.Growth.usualAttack);

    void Strengthen(HeroDefinition hero, int hpLevel, int attackLevel, int morale, int attackAddition)
    {
        var (attack, hp) = (AttributeLevelInfo.Instance.Find(attackLevel), AttributeLevelInfo.Instance.Find(hpLevel));
        var (classes, mood) = (ClassLevelInfo.Instance.Find(classLevel), VitalityInfo.Of(morale));
        hero.battleVitality = morale;
        hero.attackMultiplier = (1 + attack!.AttackAdd / 1000f + classes!.AttackAdd / 1000f) * ((mood!.AttackAdd + attackAddition) / 1000f);
        hero.hpMultiplier = 1 + hp!.HpAdd / 1000f + classes.HpAdd / 1000f;
    }

    /// <summary>Puts the strongest hero first.</summary>
    public int CompareTo(HarbingerData? other) => other is null ? -1 : Strength(other).CompareTo(Strength(this));

    static (int, int, int, int, int, int) Strength(HarbingerData hero) =>
        (hero.classLevel, hero.equip?.level ?? 0, hero.attackLevel, hero.hpLevel, hero.skill?.level ?? 0, hero.Id);

    // Listeners to changes

    public void AddChangeListener(ChangeHandler<HarbingerData, HarbingerAttr> handler) => listeners.all += handler;

    public void RemoveChangeListener(ChangeHandler<HarbingerData, HarbingerAttr> handler) => listeners.all -= handler;

    public void AddAttrListener(HarbingerAttr attribute, ChangeHandler<HarbingerData, HarbingerAttr>? handler) =>
        listeners.Add(attribute, handler);

    public void RemoveAttrListener(HarbingerAttr attribute, ChangeHandler<HarbingerData, HarbingerAttr>? handler) =>
        listeners.Remove(attribute, handler);

    public object? GetAttribute(HarbingerAttr attribute) => attribute == HarbingerAttr.Level ? level : null;

    public void SetAttribute(HarbingerAttr attribute, object value)
    {
        if (attribute == HarbingerAttr.Level) SetLevel((int)value);
    }

    public void SetLevel(int value)
    {
        var old = level;
        level = value;
        listeners.Notify(this, HarbingerAttr.Level, value, old);
    }
}
