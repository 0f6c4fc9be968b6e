using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class ConfigurationTests
{
    [Fact]
    public void A_bad_line_costs_nothing_but_itself()
    {
        var reader = new ConfigReader();
        reader.Parse("key = before any section;\r\n[A]\r\n# remark\n\n name = Ulf the Red ;\nno end = 1\n #no remark\n"
            + "address = https://a.example/?b=c;d;\n empty=;\n [B]\n[C]\nname = 3;");
        reader.Parse("[A]\nname = Una;");
        Assert.Equal(["Una", "https://a.example/?b=c;d", ""], reader.SectionValues("A")!);
        Assert.Equal(("Una", "3"), (reader.GetValue("A", "name"), reader.GetValue("C", "name")));
        Assert.Equal(("", ""), (reader.GetValue("A", "no end"), reader.GetValue("B", "name")));
    }

    [Theory]
    [InlineData(GameLanguage.INA, "in", "id")]
    [InlineData(GameLanguage.DU, "du", "nl")]
    [InlineData(GameLanguage.ZH_CN, "zh", "cn")]
    [InlineData((GameLanguage)25, "en", "en")]
    public void Files_and_services_call_languages_by_names_of_their_own(GameLanguage language, string file, string locale) =>
        Assert.Equal((file, locale), (LanguageSettings.FileCode(language), LanguageSettings.LocaleCode(language)));

    [Fact]
    public void The_server_hears_which_language_the_player_reads()
    {
        try
        {
            LanguageSettings.SetLanguage(GameLanguage.DE);
            Assert.Equal((GameLanguage.DE, "German"), (LanguageSettings.CurrentLanguage, (string)LocalizationHelpers.CurrentLanguage));
        }
        finally { LanguageSettings.SetLanguage(GameLanguage.EN); }
        Assert.Equal(GameLanguage.EN, LanguageSettings.CurrentLanguage);
    }
}
