namespace Qel.OnScreenDebug;

/// <summary>Keeps what the game's classes tell developers for as long as it is to be seen. It hears them while its object is on.</summary>
public sealed class OnScreenDebugMessageManager : Component
{
    public readonly record struct Message(DebugChannelGroup group, int channel, string text, Colour colour, double end);

    const int mostMessages = 8;

    readonly List<Message> messages = new(mostMessages + 1);

    protected override void OnEnable() => OnScreenDebug.Manager = this;

    protected override void OnDisable()
    {
        OnScreenDebug.Manager = null;
        lock (messages) messages.Clear();
    }

    /// <summary>May be called on any thread.</summary>
    public void Show(DebugChannelGroup group, int channel, float duration, Colour colour, string text)
    {
        Message message = new(group, channel, text, colour, Time.RealNow + duration);
        lock (messages)
        {
            var before = messages.FindIndex(other => other.group == group && other.channel == channel);
            if (before >= 0) messages[before] = message;
            else messages.Add(message);
            if (messages.Count > mostMessages) messages.RemoveAt(0);
        }
    }

    public void Clear(DebugChannelGroup group, int firstChannel, int lastChannel)
    {
        lock (messages)
            messages.RemoveAll(message => message.group == group && message.channel >= firstChannel && message.channel <= lastChannel);
    }

    /// <summary>The messages that are to be seen now, the oldest first.</summary>
    public void CopyTo(List<Message> shown)
    {
        shown.Clear();
        lock (messages)
        {
            messages.RemoveAll(static message => message.end < Time.RealNow);
            shown.AddRange(messages);
        }
    }
}
