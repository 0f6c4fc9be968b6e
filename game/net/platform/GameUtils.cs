using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Small helpers for all that has to do with the server and with stores.</summary>
public static class GameUtils
{
    static int requestCounter;

    /// <summary>Runs an action in the n-th frame from now; at the end of this one for 0.</summary>
    public static void RunAfterFrames(Component host, int frames, Action action)
    {
        host.StartRoutine(Steps());

        IEnumerator Steps()
        {
            if (frames <= 0) yield return Wait.EndOfFrame;
            for (; frames > 0; frames--) yield return null;
            action();
        }
    }

    /// <summary>
    /// Runs an action after some game time. Unlike with the component's own delayed calls, any number of actions can wait.
    /// </summary>
    public static void RunAfterSeconds(Component host, float seconds, Action action)
    {
        host.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    /// <summary>Writes a number in few letters, rounded down: 12345678 with two decimals is "12.34m".</summary>
    /// <param name="allowBillions">Whether billions have a letter of their own; otherwise they are thousands of millions.</param>
    public static string AbbreviateNumber(long value, int decimals, bool allowBillions = false)
    {
        var size = Math.Abs((double)value);
        if (size < 1000) return value.ToString(CultureInfo.InvariantCulture);
        var (exponent, unit) = size <= 999_999 ? (3, "k") : allowBillions && size > 999_999_999 ? (9, "b") : (6, "m");
        decimals = Math.Clamp(decimals, 0, exponent);
        var number = Math.Floor(value / Math.Pow(10, exponent - decimals)) / Math.Pow(10, decimals);
        return Numerals.Short(number, decimals) + unit;
    }

    /// <summary>A new key for a request: "0", "1" and so on.</summary>
    public static string NextRequestKey() => (requestCounter++).ToString(CultureInfo.InvariantCulture);

    /// <summary>Shows a web page. The address may come from a server, so only secure ones are opened.</summary>
    public static void OpenUrl(string address)
    {
        if (address.StartsWith("https://", StringComparison.OrdinalIgnoreCase)) WebLink.Open(address);
        else LoggerHelper.Error($"Not opened, since it is no secure address: {address}");
    }
}
