namespace Varnhold.Skerrywar;

/// <summary>The hero is a giant with a hammer: hard to hurt, hard to knock down, and hard to overlook.</summary>
public sealed class HeroTraitGiant : SquadUpgradeDefinition
{
    /// <summary>Seconds for which the hero lies where others would die.</summary>
    const float knockOut = 10;

    /// <summary>Whether nothing knocks the hero down while a soldier of his squad is with him.</summary>
    public bool unstunWhenNotAlone;

    /// <summary>Whether a deadly hit only knocks the hero out while anybody of his side is left.</summary>
    public bool IsInvulnerableWhenNotAlone;

    public HeroVoice? maleVoice, femaleVoice;

    // The following are set by the level of his squad, from 1 on

    public float[] agentScale = [1.175f, 1.195f, 1.215f, 1.235f, 1.255f, 1.275f, 1.295f, 1.315f, 1.335f, 1.355f];
    public float[] armorLevels = [3, 4, 5, 6, 7, 8, 9, 10, 11, 12];
    public float[] stunMultiplierLevels = [0.8f, 0.8f, 0.8f, 0.7f, 0.7f, 0.7f, 0.6f, 0.6f, 0.6f, 0.6f];
    public AttackSettings[] attackLevels = [];

    public string swordSoundPrefix = "Sfx/English/Tank";
    public AudioEventReference moveSound = "Sfx/English/Tank/Move", swingSound = "Sfx/English/Tank/Swing";
    public AudioEventReference hurtSound = "Sfx/English/Tank/Hurt", deathSound = "Sfx/English/Tank/Die";

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        MakeGiant(squad.HeroAgent!, squad.level);
    }

    public override void ApplyToRecord(HeroDefinition hero, int level) => hero.voice = VoiceFor(hero) ?? hero.voice;

    HeroVoice? VoiceFor(HeroDefinition hero) =>
        !hero.properties.TryGetTag("Gender", out var gender) ? null : gender == "Female" ? femaleVoice : maleVoice;

    void MakeGiant(Agent agent, int squadLevel)
    {
        agent.SetScale(agentScale.ClampedAt(squadLevel - 1));
        agent.hitSound = hurtSound;
        agent.body.baseMoveSoundRef = moveSound;
        agent.Get<Death>()!.dieSound = deathSound;
        agent.Get<Armor>()!.armorLevels = [.. armorLevels];

        var sword = agent.Get<Swordsman>()!;
        sword.damageByLevel = Array.ConvertAll(attackLevels, static blow => blow.damage);
        sword.knockbackByLevel = Array.ConvertAll(attackLevels, static blow => blow.knockback);
        sword.stunByLevel = Array.ConvertAll(attackLevels, static blow => blow.stun);
        (sword.hitSoundBank, sword.swingSound) = (swordSoundPrefix, swingSound);

        var stun = agent.stun!;
        stun.stunMultiplier = stunMultiplierLevels.ClampedAt(squadLevel - 1);
        (stun.canBeStunned, agent.canDie) = (MayFall, MayDie);

        bool MayFall() => !unstunWhenNotAlone || agent.squad.activeAgents.Count < 2;

        bool MayDie()
        {
            if (!IsInvulnerableWhenNotAlone || !IsAnybodyElseLeft(agent)) return true;
            KnockOut(agent, stun);
            return false;
        }
    }

    static bool IsAnybodyElseLeft(Agent giant) =>
        giant.faction.squads.Exists(squad => squad == giant.squad ? squad.activeAgents.Count > 1 : squad.hasActiveAgents);

    /// <summary>Knocks the hero out. Enemies ignore him until he gets up, which he does unharmed.</summary>
    static void KnockOut(Agent agent, Stun stun)
    {
        if (agent.excluded) return;
        agent.excluded = true;
        stun.StunFor(knockOut);
        stun.stunState.onExit += GetUp;

        void GetUp()
        {
            stun.stunState.onExit -= GetUp;
            agent.excluded = false;
            agent.HealToFull();
        }
    }
}
