using System.Globalization;
using System.Runtime.CompilerServices;

namespace Qel.OnScreenDebug;

/// <summary>An interpolated text that is put together only if somebody will see it. Otherwise not even its values are asked for.</summary>
[InterpolatedStringHandler]
public ref struct DebugText
{
    DefaultInterpolatedStringHandler text;

    /// <summary>Whether somebody will see the text.</summary>
    public readonly bool isSeen;

    public DebugText(int literalLength, int formattedCount, DebugChannelGroup group, DebugVerbosity verbosity, out bool isSeen)
    {
        this.isSeen = isSeen = OnScreenDebug.Shows(group, verbosity);
        if (isSeen) text = new(literalLength, formattedCount, CultureInfo.InvariantCulture);
    }

    public void AppendLiteral(string value) => text.AppendLiteral(value);

    public void AppendFormatted<T>(T value, string? format = null) => text.AppendFormatted(value, format);

    public override string ToString() => text.ToStringAndClear();
}
