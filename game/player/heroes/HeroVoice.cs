namespace Varnhold.Skerrywar;

/// <summary>The voice of a hero, and the sounds of what his people do.</summary>
public sealed class HeroVoice : DataAsset
{
    /// <summary>The number by which the table of heroes names the voice.</summary>
    public int index;

    public AudioEventReference portraitSelectAudio = "Sfx/Characters/01Select";

    /// <summary>Heard when the hero's squad is lost.</summary>
    public AudioEventReference deathAudio = "UI/InGame/SquadLost";

    public AudioEventReference spearsDownSound = "Sfx/English/Spear/SpearsDown";
    public AudioEventReference spearsUpSound = "Sfx/English/Spear/SpearsUp";

    public AudioEventReference[] archeryFocusStartAudioId = Numbered("Sfx/Ability/ArcheryFocus/Start0");
    public AudioEventReference[] archeryFocusStopAudioId = ["Sfx/Ability/ArcheryFocus/Stop"];

    public AudioEventReference[] plungeJumpSounds = Numbered("Sfx/Ability/Plunge/Plunge0");
    public AudioEventReference plungeLandSound = "Sfx/English/Land";

    public AudioEventReference[] warhammerJumpSounds = Numbered("Sfx/Ability/GroundPound/Jump0");
    public AudioEventReference[] warhammerLandSounds = Numbered("Sfx/Ability/GroundPound/Land0");

    static AudioEventReference[] Numbered(string name) => [name + 1, name + 2, name + 3];
}
