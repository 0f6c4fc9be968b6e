using System.Text.RegularExpressions;
using Tests.Core;
using Tests.Engine.Interface;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The game's texts, and what shows them.</summary>
public sealed partial class TextsTests : InterfaceTest
{
    public override void Dispose()
    {
        LocalizationHelpers.Reset();
        base.Dispose();
    }

    [Theory]
    [InlineData("German", "PAUSE/RESUME", "Weiter")]
    [InlineData("English (Australia)", "PAUSE/RESUME", "Resume")]
    [InlineData("German", "HERO_NAMES/FEMALE/ALFHILD", "Alfhild")]    // only English has this name
    [InlineData("German", "NO/SUCH/KEY", "NO/SUCH/KEY")]
    public void What_a_language_lacks_is_English(string language, string key, string expected)
    {
        Assert.Equal(expected, LocalizationHelpers.Translate(key, language));
        Assert.Equal(expected, LocalizationHelpers.Translate(key, language));
        Assert.Equal(key == expected ? 1 : 0, complaints.Count);    // a missing key is logged once
    }

    [Theory]
    [InlineData("de-AT", "German")]
    [InlineData("pt-BR", "Portuguese")]
    [InlineData("id-ID", "Indonesian")]
    [InlineData("zh", "Chinese (Simplified)")]
    [InlineData("zh-CN", "Chinese (Simplified)")]
    [InlineData("zh-Hans-SG", "Chinese (Simplified)")]
    [InlineData("zh-HK", "Chinese (Traditional)")]
    [InlineData("zh-CHT", "Chinese (Traditional)")]
    [InlineData("nb-NO", null)]
    [InlineData("", null)]
    public void The_first_start_speaks_as_the_computer_does(string culture, string? language) =>
        Assert.Equal(language, LocalizationHelpers.LanguageOf(new(culture))?.Name.ToString());

    [Fact]
    public void Labels_follow_the_language_also_those_that_were_off()
    {
        LocalizationHelpers.SetLanguage("English");
        var leave = new Label { words = new Words("HEROES/KEEPS_GEAR").With("NAME", "Skarholm") };
        var island = new Label { words = new Words("HEROES/KEEPS_GEAR").With("NAME", "Skarholm").With("NAME", (Words)"SETTINGS/TITLE") };
        var title = new Label { words = "PAUSE/TITLE" };
        var amount = new Label { words = Words.Plain("7") };
        canvas.Add(Box("Leave", 0, 0, 300, 50, leave));
        canvas.Add(Box("Island", 0, 300, 300, 50, island));
        var hidden = canvas.Add(Box("Title", 0, 100, 300, 50, title));
        canvas.Add(Box("Amount", 0, 200, 300, 50, amount));
        hidden.Active = false;
        amount.Value = "8";
        Assert.Equal(("Skarholm keeps it for good.", "Settings keeps it for good."), (leave.Value, island.Value));

        LocalizationHelpers.SetLanguage("German");
        hidden.Active = true;
        Assert.Equal(("Skarholm behält es für immer.", "Pause", "8"), (leave.Value, title.Value, amount.Value));
        Assert.Equal("Einstellungen behält es für immer.", island.Value);    // a name in the text is translated too
        Assert.Equal("German", LocalizationHelpers.CurrentLanguage);
        LocalizationHelpers.SetLanguage("Klingon");
        Assert.Equal("German", LocalizationHelpers.CurrentLanguage);
        for (var i = 0; i < LocalizationHelpers.Languages.Count; i++) LocalizationHelpers.NextLanguage();
        Assert.Equal("German", LocalizationHelpers.CurrentLanguage);
    }

    [Fact]
    public void Menus_turn_over_for_languages_from_the_right_but_words_and_pictures_do_not()
    {
        LocalizationHelpers.SetLanguage("English");
        var menu = new SceneObject("Menu", new RectTransform().Fill()) { new Qel.UISystem.ReadingDirection() };
        var label = new Label { words = "PAUSE/TITLE", Alignment = TextAlignment.MiddleLeft };
        menu.Add(Box("Title", 100, 0, 300, 50, label));
        menu.Add(Box("Mark", 500, 0, 50, 50, new Picture()));
        var ability = Varnhold.Skerrywar.UI.Controls.Ability("Quake", new() { SizeDelta = new(100) }, "ability-quake", "");
        canvas.Add(new SceneObject("Abilities", new RectTransform()) { new Qel.UISystem.ReadingDirection(), ability });
        canvas.Add(menu);
        Frames();
        LocalizationHelpers.SetLanguage("Arabic");
        menu.Add(Box("Late", 0, 200, 100, 50, new Label { words = "PAUSE/RESUME", Alignment = TextAlignment.MiddleLeft }));
        Frames();
        Assert.Equal(["600 0 300 50", "450 0 50 50", "900 200 100 50"], menu.Children.Select(Place));
        Assert.Equal(TextAlignment.MiddleRight, label.Alignment);
        Assert.Equal((true, false), (Mirror.IsTurned(ability.Transform), Mirror.IsTurned(ability.Get<ControlLook>()!.wedge!.Transform)));
        ability.Transform.LocalScale *= 0;    // it is about to pop up
        Assert.True(Mirror.IsTurned(ability.Transform));

        LocalizationHelpers.SetLanguage("English");
        Assert.Equal(["100 0 300 50", "500 0 50 50", "0 200 100 50"], menu.Children.Select(Place));
        Assert.Equal(TextAlignment.MiddleLeft, label.Alignment);
    }

    /// <summary>A key in the code without a text would be seen by players.</summary>
    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "game", "ui"))) folder = folder.Parent!;
        var missing = Directory.GetFiles(Path.Combine(folder.FullName, "game"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(f => File.ReadLines(f).Where(l => !l.TrimStart().StartsWith("//"))
                .SelectMany(l => Key().Matches(l)).Select(m => m.Groups[1].Value))
            .Where(k => !LocalizationHelpers.HasText(k)).Distinct();
        Assert.Empty(missing);
    }

    const string menus = "PAUSE|TITLE|SETTINGS|CONTROLS|LOAD_SCREEN|DIALOG|BATTLE|RESULT|HEROES|MARKET|LOADOUT|LETTERS|TASKS|GIFTS|BREAD"
        + "|CHAPTER|HARVEST|UI/COMMON|UI/Common|Error/TIPS";

    [GeneratedRegex($"\"((?:{menus})/[^\"{{]+)\"")]
    private static partial Regex Key();

    /// <summary>A language is offered once it is whole. `bench -- texts` tells the same of one language.</summary>
    [Fact]
    public void Languages_say_everything_and_have_room_for_it()
    {
        var wrong = new List<string>();
        foreach (var language in TextCheck.Languages)
        {
            var code = language.LanguageKey;
            if (language.IsOpen == 1) wrong.AddRange(TextCheck.Missing(code).Select(key => $"{code}: {key} is missing"));
            wrong.AddRange(TextCheck.Faults(code).Select(fault => $"{code}: {fault}"));
        }
        Fonts.Language = "en";
        Assert.Empty(wrong);
    }

    /// <summary>A release can open a language by its table alone, so that one names them, too.</summary>
    [Fact]
    public void The_table_calls_the_languages_as_the_game_does() =>
        Assert.Equal(LocalizationHelpers.Known.Select(static known => (known.Number, known.OwnName, known.Code)).Order(),
            TextCheck.Languages.Select(static row => ((GameLanguage)row.number, row.Name, row.LanguageKey)).Order());

    /// <summary>Who translates finds a word for each thing of the game, beside the texts.</summary>
    [Fact]
    public void The_list_of_words_has_all_languages()
    {
        var lines = Content.Text("texts/words.tsv")!.TrimEnd().Split('\n').Select(static line => line.Split('\t')).ToArray();
        Assert.Equal(LocalizationHelpers.Known.Select(static language => language.Code).Append("means").Order(), lines[0].Order());
        Assert.Empty(lines.Where(line => line.Length != lines[0].Length || line.Contains("")).Select(static line => line[0]));
    }
}
