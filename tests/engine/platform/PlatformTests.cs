using System.Globalization;

namespace Tests.Engine.Platform;

public sealed class PlatformTests : WorldTest
{
    [Theory]
    [InlineData("")]
    [InlineData("page.html")]
    [InlineData("/bin/sh")]
    [InlineData("file:///bin/sh")]
    [InlineData("javascript:alert(1)")]
    [InlineData("--help")]
    public void Only_pages_and_mails_are_opened(string address) => Assert.False(WebLink.Open(address));

    [Fact]
    public void Switches_count_in_any_letter_case_and_as_a_whole()
    {
        var before = CommandLine.Arguments;
        CommandLine.Arguments = ["NoAutoPause", "x"];
        Assert.Equal((true, false), (CommandLine.Has("noautopause"), CommandLine.Has("auto")));
        CommandLine.Arguments = before;
    }

    [Fact]
    public void The_program_writes_numbers_alike_on_every_system()
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        SystemCulture.UseInvariant();
        var elsewhere = "";
        var thread = new Thread(() => elsewhere = $"{1.5}");
        thread.Start();
        thread.Join();
        Assert.Equal(("1.5", "1.5"), ($"{1.5}", elsewhere));
    }

    [Fact]
    public void Free_space_can_be_asked_for_a_folder_that_is_yet_to_come() =>
        Assert.InRange(UserFiles.FreeBytes(Path.Combine(UserFiles.Folder, "Data", "new")), 1, long.MaxValue);
}
