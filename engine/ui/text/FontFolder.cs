using SkiaSharp;

namespace Engine;

/// <summary>The fonts that lie in one folder of the game's files. Without the folder there are none.</summary>
sealed class FontFolder(string folder)
{
    readonly ILookup<string, SKTypeface> families = Content.Files(folder, ".tt?").SelectMany(Cuts).ToLookup(t => t.FamilyName);

    /// <summary>The cut of a family that comes nearest to a weight; null for a family that isn't here.</summary>
    public SKTypeface? Find(string family, FontWeight weight) => families[family].MinBy(t => Math.Abs(t.FontStyle.Weight - (int)weight));

    /// <summary>A file may hold several families, such as one for each region.</summary>
    static IEnumerable<SKTypeface> Cuts(string file)
    {
        for (var i = 0; SKTypeface.FromFile(Content.FullPath(file), i) is { } typeface; i++) yield return typeface;
    }
}
