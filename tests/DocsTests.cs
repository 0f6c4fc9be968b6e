using System.Reflection;
using System.Text.RegularExpressions;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests;

/// <summary>What the docs say of the code has to be true, since people copy from them.</summary>
public sealed partial class DocsTests
{
    static readonly string root = Artifacts.Repository;

    /// <summary>All of the game's code, by the names of its files.</summary>
    static readonly ILookup<string, string> code = Directory
        .EnumerateFiles(Path.Combine(root, "game"), "*.cs", SearchOption.AllDirectories)
        .ToLookup(static path => Path.GetFileNameWithoutExtension(path));

    /// <summary>Rows such as "| The market | `SuperUpgradeMenuShopContainer` |".</summary>
    [GeneratedRegex(@"^\| (.+?) \| `(\w+)` \|\r?$", RegexOptions.Multiline)]
    static partial Regex ScreenRow { get; }

    [GeneratedRegex(@"`((?:app|bench|content|engine|game|protocol|scripts|server|tests)/[\w./-]*)`")]
    static partial Regex NamedPath { get; }

    /// <summary>A type with or without one of its members, such as `PlayerData.mail`.</summary>
    [GeneratedRegex(@"`([A-Z][a-z]\w*)(?:\.(?!cs`)(\w+))?`")]
    static partial Regex NamedCode { get; }

    static IEnumerable<string> Pages => Directory.GetFiles(Path.Combine(root, "docs"), "*.md").Concat(Directory.GetFiles(root, "*.md"));

    static string Read(string path) => File.ReadAllText(Path.Combine(root, path)).ReplaceLineEndings("\n");

    [Fact]
    public void Each_screen_has_its_players_word_in_the_docs_and_before_its_code()
    {
        var rows = ScreenRow.Matches(Read("docs/words.md"))
            .ToDictionary(static row => row.Groups[2].Value, static row => row.Groups[1].Value);
        var screens = typeof(UIScreens).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(UIMenu)) && !type.IsAbstract && type != typeof(PopupWidget_Popup));
        Assert.Empty(screens.Select(static screen => screen.Name).Except(rows.Keys));
        Assert.All(rows, static row =>
        {
            var file = File.ReadAllText(Assert.Single(code[row.Key]));
            var before = file[..Regex.Match(file, $@"public sealed (partial )?class {row.Key}\b").Index];
            var summary = before[(before.LastIndexOf("<summary>", StringComparison.Ordinal) + "<summary>".Length)..];
            Assert.StartsWith(row.Value, Regex.Replace(summary, @"[\s/]+", " ").Trim());
        });
    }

    [Fact]
    public void The_example_of_a_screen_is_the_one_that_is_tested()
    {
        var file = Read("tests/ui/PostMenu.cs");
        var quoted = Regex.Match(Read("docs/screens.md"), @"```csharp\n([\s\S]*?)```").Groups[1].Value;
        Assert.Equal(file[file.IndexOf("/// <summary>", StringComparison.Ordinal)..], quoted);
    }

    [Fact]
    public void Pages_of_settings_are_filled_in_where_they_say()
    {
        var pages = from type in typeof(PrefabManager).Assembly.GetTypes()
                    let mark = type.GetCustomAttribute<SettingsAssetPathAttribute>()
                    where mark is not null
                    select (type.Name, Files: Directory.GetFiles(Path.Combine(root, mark.folder), "*.cs"));
        Assert.Contains(pages, static page => page.Name == nameof(PrefabManager));
        Assert.All(pages, static page =>
            Assert.Contains(page.Files, file => Regex.IsMatch(File.ReadAllText(file), $@"{page.Name}\.Instance|new {page.Name}\b")));
    }

    [Fact]
    public void Nothing_uses_what_the_docs_call_unused()
    {
        var list = Regex.Match(Read("docs/words.md"), @"## There, but not in use\n[\s\S]*?\|\n\n").Value;
        var unused = NamedCode.Matches(list).Select(static type => type.Groups[1].Value).ToList();
        Assert.NotEmpty(unused);
        var texts = code.SelectMany(static files => files.Select(path => (files.Key, Text: File.ReadAllText(path)))).ToList();
        Assert.All(unused, type =>
            Assert.Equal([type], texts.Where(file => Regex.IsMatch(file.Text, $@"\b{type}\b")).Select(static file => file.Key)));
    }

    [Fact]
    public void Files_and_folders_that_the_docs_name_exist()
    {
        var missing =
            from page in Pages
            from Match named in NamedPath.Matches(File.ReadAllText(page))
            where !named.Value.Any(char.IsUpper) || named.Value.Contains(".cs")    // NAME stands for any
            where !Path.Exists(Path.Combine(root, named.Groups[1].Value))
            select $"{Path.GetFileName(page)}: {named.Value}";
        Assert.Empty(missing);
    }

    [Fact]
    public void Types_and_members_that_the_docs_name_exist()
    {
        var all = string.Concat(((string[])["engine", "game", "protocol", "server", "tests"])
            .SelectMany(static room => Directory.EnumerateFiles(Path.Combine(root, room), "*.cs", SearchOption.AllDirectories))
            .Select(File.ReadAllText));
        var missing =
            from page in Pages
            from Match named in NamedCode.Matches(File.ReadAllText(page))
            from name in named.Groups.Values.Skip(1)
            where !all.Contains(name.Value, StringComparison.Ordinal)
            select $"{Path.GetFileName(page)}: {named.Value}";
        Assert.Empty(missing);
    }
}
