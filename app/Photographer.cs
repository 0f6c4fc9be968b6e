using System.Collections;
using System.Globalization;
using System.Runtime.InteropServices;
using Engine;

namespace Varnhold.Skerrywar.App;

/// <summary>Saves what the screen shows at given moments, then ends the program.</summary>
sealed class Photographer(string folder, IEnumerable<double> moments) : Component
{
    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var moment in moments.Order())
            {
                while (Time.RealNow < moment) yield return null;
                yield return Wait.EndOfFrame;
                Save(Screen.Capture(), string.Create(CultureInfo.InvariantCulture, $"{moment:0.###}.png"));
            }
        }
        finally { GameLoop.QuitAsked = true; }
    }

    /// <summary>The line that it writes lets a script tell an empty picture, or two that are the same.</summary>
    void Save(Texture picture, string name)
    {
        File.WriteAllBytes(Path.Combine(folder, name), picture.EncodePng());
        var checksum = Crc32.Of(MemoryMarshal.AsBytes(picture.Pixels.AsSpan()));
        Console.WriteLine($"Picture {name} {picture.Width}x{picture.Height} {picture.Pixels.Distinct().Count()} colours {checksum:x8}");
    }
}
