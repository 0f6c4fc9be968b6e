using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Pictures that tests leave for people to look at, in <c>artifacts/</c> at the root of the repository.</summary>
static class Artifacts
{
    public static void Save(Texture picture, string name) => File.WriteAllBytes(InRepository($"artifacts/{name}.png"), picture.EncodePng());

    /// <summary>A file in the repository, whose folder is there.</summary>
    public static string InRepository(string name)
    {
        var file = Path.Combine(Repository, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    /// <summary>The folder with all sources.</summary>
    public static string Repository { get; } = Path.GetFullPath("..", Path.GetDirectoryName(ThisFile())!);

    static string ThisFile([CallerFilePath] string path = "") => path;

    /// <summary>Pictures of one size side by side, row by row.</summary>
    public static Texture Sheet(IReadOnlyList<Texture> pictures, int columns)
    {
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        var rows = (pictures.Count + columns - 1) / columns;
        var sheet = new Texture(width * columns, height * rows);
        for (var i = 0; i < pictures.Count; i++)
            for (var y = 0; y < height; y++)
                pictures[i].Pixels.AsSpan(y * width, width)
                    .CopyTo(sheet.Pixels.AsSpan(((rows - 1 - i / columns) * height + y) * width * columns + i % columns * width));
        return sheet;
    }
}
