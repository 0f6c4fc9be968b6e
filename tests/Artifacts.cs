using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Pictures that tests leave for people to look at, in <c>artifacts/</c> at the root of the repository.</summary>
static class Artifacts
{
    public static void Save(Texture picture, string name, [CallerFilePath] string caller = "")
    {
        var folder = Path.GetDirectoryName(caller)!;
        while (!File.Exists(Path.Combine(folder, "skerrywar.slnx"))) folder = Path.GetDirectoryName(folder)!;
        var file = Path.Combine(folder, "artifacts", name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, picture.EncodePng());
    }
}
