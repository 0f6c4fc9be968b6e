namespace Varnhold.Skerrywar;

public enum AudioAction { Play = 0, Stop = 1 }

/// <summary>How the game asks for sounds: by name, or by the number of an <see cref="AudioEventReference"/>.</summary>
public static class AudioEventWrapper
{
    /// <param name="parent">The component whose sound it is: the sound is heard from there.</param>
    /// <returns>Whether there is such a sound.</returns>
    public static bool PostEvent(string eventName, Component? parent = null, AudioAction action = AudioAction.Play) =>
        PostEvent(Sounds.IdOf(eventName), parent, action);

    public static bool PostEvent(int eventId, Component? parent = null, AudioAction action = AudioAction.Play)
    {
        if (action == AudioAction.Play) return Sounds.Play(eventId, parent?.Object);
        Sounds.Stop(eventId, parent?.Object);
        return eventId != 0;
    }
}
