using System.Xml.Linq;
using Varnhold.Skerrywar;

namespace Tests.App;

/// <summary>macOS tells a program of its user's language only if the program's Info.plist names it.</summary>
public sealed class MacLanguagesTests
{
    [Fact]
    public void Macs_know_all_languages_of_the_game()
    {
        var info = XDocument.Parse(File.ReadAllText(Path.Combine(Artifacts.Repository, "app/Info.plist")));
        var named = info.Descendants("key").Single(static key => key.Value == "CFBundleLocalizations").ElementsAfterSelf().First();
        Assert.Equal(LocalizationHelpers.Known.Select(static table => table.Culture), named.Elements().Select(static name => name.Value));
    }
}
