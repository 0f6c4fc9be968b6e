namespace Varnhold.Skerrywar;

/// <summary>The voices of heroes: the shouts in <c>content/sounds/voices.sound</c>.</summary>
static class Voices
{
    /// <param name="index">The number by which the table of heroes names the voice.</param>
    public static HeroVoice Of(int index)
    {
        return new()
        {
            Name = $"Voice {index}", index = index,
            portraitSelectAudio = Shout("Select"), deathAudio = Shout("Lost"), spearsDownSound = Shout("SpearsDown"),
            spearsUpSound = Shout("SpearsUp"),
            archeryFocusStartAudioId = [Shout("Aim")], archeryFocusStopAudioId = [Shout("Loose")],
            plungeJumpSounds = [Shout("Leap")], warhammerJumpSounds = [Shout("Leap")], warhammerLandSounds = [Shout("Pound")],
        };

        AudioEventReference Shout(string what) => $"Sfx/Voices/{index}/{what}";
    }
}
