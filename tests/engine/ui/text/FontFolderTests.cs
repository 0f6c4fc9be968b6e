/*
 * Checks that FontFolder finds fonts by family and weight in a temporary content folder, filled
 * with fonts that the fc-match tool locates on the machine.
 */
using System.Diagnostics;

namespace Tests.Engine.Interface;

public sealed class FontFolderTests : IDisposable
{
    /// <summary>
    /// Read before the constructor body replaces the folder, so Dispose can put the shared setting
    /// back.
    /// </summary>
    readonly string usual = Content.Folder;
    readonly DirectoryInfo own = Directory.CreateTempSubdirectory("fonts");

    public FontFolderTests() => Content.Folder = own.FullName;

    public void Dispose()
    {
        Content.Folder = usual;
        own.Delete(recursive: true);
    }

    [Fact]
    public void Fonts_that_come_with_the_game_are_found_by_family_and_weight()
    {
        foreach (var font in (string[])["Vollkorn:semibold", "Vollkorn:black", "Noto Serif CJK SC:bold"])
        {
            var file = FileOf(font);
            File.Copy(file, Path.Combine(own.CreateSubdirectory("fonts").FullName, Path.GetFileName(file)));
        }
        // A file that is no font must not spoil the search for the others.
        File.WriteAllText(Path.Combine(own.FullName, "fonts", "broken.ttf"), "no font");

        var fonts = new FontFolder("fonts");
        Assert.Equal(600, fonts.Find("Vollkorn", FontWeight.SemiBold)!.FontStyle.Weight);
        Assert.Equal(900, fonts.Find("Vollkorn", FontWeight.Black)!.FontStyle.Weight);
        // Found in the file fetched for another family, and at a weight that was not copied.
        Assert.Equal("Noto Serif CJK KR", fonts.Find("Noto Serif CJK KR", FontWeight.SemiBold)!.FamilyName);
        // The beginning of a family name is not enough.
        Assert.Null(fonts.Find("Noto Serif", FontWeight.Bold));
    }

    [Fact]
    public void Without_a_folder_there_are_none() => Assert.Null(new FontFolder("fonts").Find("Vollkorn", FontWeight.Bold));

    static string FileOf(string font)
    {
        using var match = Process.Start(new ProcessStartInfo("fc-match", ["-f", "%{file}", font]) { RedirectStandardOutput = true })!;
        return match.StandardOutput.ReadToEnd();
    }
}
