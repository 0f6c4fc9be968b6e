using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>
/// Turns the many sounds that soldiers ask for at once into a few. Each frame plays the sounds that were not heard for longest, each at one
/// of those who asked for it.
/// </summary>
public sealed class AudioEventBuffer : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland
{
    /// <summary>A sound that somebody wants to be heard.</summary>
    sealed class EventData(int maxRequesters) : IComparable<EventData>
    {
        public int eventId, lastRequestFrame, lastPostFrame;

        /// <summary>The components that want the sound. One may be listed more than once.</summary>
        public readonly List<Component> requesters = new(maxRequesters);

        public int CompareTo(EventData? other) =>
            lastPostFrame != other!.lastPostFrame
                ? lastPostFrame.CompareTo(other.lastPostFrame)
                : lastRequestFrame.CompareTo(other.lastRequestFrame);

        public void Reset()
        {
            eventId = lastRequestFrame = lastPostFrame = 0;
            requesters.Clear();
        }
    }

    /// <summary>Steps through those who ask for a sound, so that the choice among them varies. All buffers share it.</summary>
    const int cursorStep = 9941;

    static int requesterCursor;

    /// <summary>How many different sounds can wait at once.</summary>
    public int poolSize = 8;

    public int maxRequestersPerEvent = 8;
    public int maxSoundsPerFrame = 2;

    /// <summary>Frames after the last request in which the sound is dropped.</summary>
    public int expiryFrames = 3;

    /// <summary>Seconds between two sounds of the same name, more or less, so that none cuts off the one before.</summary>
    public float spacing;

    /// <summary>How many free voices the buffer leaves to other sounds.</summary>
    public int minVoicePoolAvailability;

    readonly List<EventData> freeEvents = [], activeEvents = [];
    readonly Dictionary<string, AudioEventReference> nameLookup = [];
    readonly Dictionary<(string prefix, string suffix), AudioEventReference> partsLookup = [];

    /// <summary>When each sound may be heard again, in real seconds.</summary>
    readonly Dictionary<int, double> nextTimes = [];

    /// <summary>The buffer's own, so that what is heard changes nothing in the battle.</summary>
    readonly Chance chance = new(1);

    public void OnAwake(IslandGameplayManager manager) => Enabled = false;

    public IEnumerator OnSetup(Island island)
    {
        while (freeEvents.Count + activeEvents.Count < poolSize)
        {
            freeEvents.Add(new(maxRequestersPerEvent));
            yield return null;
        }
        Enabled = true;
    }

    public void OnWipe(Island island)
    {
        for (var i = activeEvents.Count - 1; i >= 0; i--) Free(i);
        Enabled = false;
    }

    void Free(int index)
    {
        var data = activeEvents[index];
        data.Reset();
        activeEvents.RemoveAt(index);
        freeEvents.Add(data);
    }

    /// <summary>Lets a sound be heard soon, at the one who asks or at another one who did.</summary>
    public void RequestEvent(AudioEventReference? reference, Component requester)
    {
        if (GetData(reference) is not { } data) return;
        data.lastRequestFrame = Time.Frame;
        if (data.requesters.Count < maxRequestersPerEvent) data.requesters.Add(requester);
        else data.requesters[NextRequesterIndex(data.requesters.Count)] = requester;
    }

    public void RequestEvent(string name, Component requester)
    {
        if (!nameLookup.TryGetValue(name, out var reference)) nameLookup.Add(name, reference = name);
        RequestEvent(reference, requester);
    }

    /// <summary>Asks for a sound whose name has two parts.</summary>
    public void RequestEvent(string prefix, string suffix, Component requester)
    {
        if (!partsLookup.TryGetValue((prefix, suffix), out var reference))
            partsLookup.Add((prefix, suffix), reference = $"{prefix}/{suffix}");
        RequestEvent(reference, requester);
    }

    EventData? GetData(AudioEventReference? reference)
    {
        if (reference is not { IsSet: true }) return null;
        foreach (var known in activeEvents)
            if (known.eventId == reference.id) return known;
        if (freeEvents.PopLast() is not { } data) return null;
        data.eventId = reference.id;
        activeEvents.Add(data);
        return data;
    }

    static int NextRequesterIndex(int count) => count < 2 ? count - 1 : requesterCursor = (requesterCursor + cursorStep) % count;

    protected override void OnUpdate()
    {
        CollectionsMarshal.AsSpan(activeEvents).Sort();
        var budget = Math.Min(maxSoundsPerFrame, Sounds.FreeVoices - minVoicePoolAvailability);
        for (var i = 0; i < activeEvents.Count && budget > 0; i++)
            if (Post(activeEvents[i])) budget--;
        for (var i = activeEvents.Count - 1; i >= 0; i--) Trim(i);
    }

    bool Post(EventData data)
    {
        if (Time.RealNow < nextTimes.GetValueOrDefault(data.eventId)) return false;
        data.requesters.RemoveAll(static r => r.IsDestroyed);
        if (data.requesters.Count == 0) return false;
        var index = NextRequesterIndex(data.requesters.Count);
        var requester = data.requesters[index];
        data.requesters.RemoveAt(index);
        data.lastPostFrame = Time.Frame;
        nextTimes[data.eventId] = Time.RealNow + spacing * chance.Float(0.5f, 1.5f);
        AudioEventWrapper.PostEvent(data.eventId, requester);
        return true;
    }

    /// <summary>Drops half of a crowd of requests, so that it melts away within a few frames.</summary>
    void Trim(int index)
    {
        var data = activeEvents[index];
        if (Time.Frame >= data.lastRequestFrame + expiryFrames) data.requesters.Clear();
        var count = data.requesters.Count;
        if (count >= 2) data.requesters.RemoveRange(count / 2, count - count / 2);
        if (data.requesters.Count == 0) Free(index);
    }
}
