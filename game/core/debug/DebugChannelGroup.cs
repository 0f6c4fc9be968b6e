namespace Qel.OnScreenDebug;

/// <summary>How much a group tells. What is said as <see cref="Quiet"/> matters enough to be seen in any case.</summary>
public enum DebugVerbosity { Quiet, Minimal, Normal, Verbose }

/// <summary>What one class has to tell developers. Each message has a channel, and takes the place of the last one there.</summary>
public sealed class DebugChannelGroup(string name, DebugVerbosity verbosity = DebugVerbosity.Quiet, int firstAutoChannel = 0)
{
    public string Name { get; } = name;

    public DebugVerbosity Verbosity { get; set; } = verbosity;

    /// <summary>A channel of its own for whoever asks: each time the next one.</summary>
    public int AutoChannel { get => field++; set; } = firstAutoChannel;
}
