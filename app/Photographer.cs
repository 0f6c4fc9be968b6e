using System.Collections;
using System.Globalization;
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
                File.WriteAllBytes(Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{moment:0.###}.png")), Screen.Capture().EncodePng());
            }
        }
        finally { GameLoop.QuitAsked = true; }
    }
}
