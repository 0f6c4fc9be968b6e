using System.Runtime.CompilerServices;

namespace Qel.OnScreenDebug;

/// <summary>Tells developers what goes on inside, over the game. It costs nothing while nobody wants to see that.</summary>
public static class OnScreenDebug
{
    static readonly Colour usual = Colour.White, alarming = Colour.Hex("ff8a70");
    static readonly DebugChannelGroup failures = new("Failures");

    /// <summary>Who shows the messages. There is nobody until a developer asks for them.</summary>
    public static OnScreenDebugMessageManager? Manager { get; internal set; }

    public static bool Shows(DebugChannelGroup group, DebugVerbosity verbosity) => Manager is not null && verbosity <= group.Verbosity;

    /// <param name="duration">For how many seconds the message is seen.</param>
    public static void Show(DebugChannelGroup group, int channel, float duration, DebugVerbosity verbosity, Colour colour,
        [InterpolatedStringHandlerArgument(nameof(group), nameof(verbosity))] DebugText text)
    {
        if (text.isSeen) Manager?.Show(group, channel, duration, colour, text.ToString());
    }

    public static void Show(DebugChannelGroup group, int channel, float duration, DebugVerbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(group), nameof(verbosity))] DebugText text) =>
        Show(group, channel, duration, verbosity, usual, text);

    /// <summary>Shows an exception that the game lives on after.</summary>
    /// <param name="text">What has failed.</param>
    public static void ShowException(DebugChannelGroup group, int channel, float duration, DebugVerbosity verbosity, Exception exception,
        string text) =>
        Show(group, channel, duration, verbosity, alarming, $"{text}: {exception.GetType().Name}: {exception.Message}");

    public static void ShowException(Exception exception, string text, float duration) =>
        ShowException(failures, failures.AutoChannel, duration, DebugVerbosity.Quiet, exception, text);

    /// <summary>Takes away what a group has said in some of its channels.</summary>
    public static void Clear(DebugChannelGroup group, int firstChannel, int lastChannel) =>
        Manager?.Clear(group, firstChannel, lastChannel);

    public static void Clear(DebugChannelGroup group, int channel) => Clear(group, channel, channel);

    public static void Clear(DebugChannelGroup group) => Clear(group, int.MinValue, int.MaxValue);
}
