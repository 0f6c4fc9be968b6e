namespace Varnhold.Skerrywar;

/// <summary>Lets scenes wire a sound to a button or to a moment of a clip.</summary>
public sealed class AudioEventPoster : Component
{
    public void PostEvent(string eventName) => AudioEventWrapper.PostEvent(eventName);
}
