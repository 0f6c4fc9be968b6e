using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>For developers: keeps numbered pictures of what the screen shows, beside the player's files.</summary>
public sealed class Screenshotter : Component
{
    /// <summary>Until the menu that asked for the picture has faded.</summary>
    const float delay = 0.5f;

    int shotIndex;

    /// <param name="label">Stands in the file's name behind the number. What no file may be called is left out.</param>
    /// <returns>The file.</returns>
    public string TakeScreenshot(string label)
    {
        var safe = string.Concat(label.Where(static letter => char.IsLetterOrDigit(letter) || letter is '-' or '_' or ' '));
        var name = string.Create(CultureInfo.InvariantCulture, $"Screenshot_{shotIndex++:0000}_{safe}.png");
        var file = Path.Combine(UserFiles.Folder, "Screenshots", name);
        StartRoutine(Take(file));
        return file;
    }

    static IEnumerator Take(string file)
    {
        yield return Wait.RealSeconds(delay);
        yield return Wait.EndOfFrame;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, Screen.Capture().EncodePng());
    }
}
