namespace Varnhold.Skerrywar.Server;

/// <summary>A hero who has joined the player.</summary>
sealed class OwnedHero : Kept
{
    public long uuid;
    public int id;
    public HeroClass job = HeroClass.MILITIA;
    public int classLevel = 1;
    public int hpLevel = 1;
    public int attackLevel = 1;
    public int equip;           // 0 for none
    public int equipLevel;
    public int skill;           // 0 while he has not learnt any
    public int skillLevel;
    public float mood;          // what it was at that time; it has grown since
    public long moodTime;
    public int[] kills = [];        // by kind of raider

    public Skill? SkillMessage() => skill == 0 ? null : new Skill { ConfigId = skill, Level = skillLevel };

    public Equip? EquipMessage() => equip == 0 ? null : new Equip { ConfigId = equip, Level = equipLevel };
}
