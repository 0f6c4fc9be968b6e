namespace Varnhold.Skerrywar;

/// <summary>What is heard of soldiers. They ask for sounds here and needn't know whether there is a battle scene that plays them.</summary>
public sealed class FightSounds : Singleton<FightSounds>
{
    public AudioEventBuffer footstepsAudio = null!, combatAudio = null!;

    public static void PlayFootstepEvent(AudioEventReference? sound, Component source)
    {
        if (HasInstance) Instance.footstepsAudio.RequestEvent(sound, source);
    }

    public static void PlayCombatEvent(AudioEventReference sound, Component source)
    {
        if (HasInstance) Instance.combatAudio.RequestEvent(sound, source);
    }

    /// <param name="group">First part of the sound's name.</param>
    public static void PlayCombatEvent(string group, string sound, Component source)
    {
        if (HasInstance) Instance.combatAudio.RequestEvent(group, sound, source);
    }
}
