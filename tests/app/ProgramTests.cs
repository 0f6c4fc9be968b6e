using Varnhold.Skerrywar.App;

namespace Tests.App;

public sealed class ProgramTests
{
    [Fact]
    public void It_shows_something_from_the_first_frame_on()
    {
        using var play = new Play("--size", "640x360");
        Assert.Equal((640, 360), (play.Picture.Width, play.Picture.Height));
        Assert.True(DrawStatistics.DrawCalls > 0);
        play.Save("title");
        play.Press(Key.Escape);
        play.Click(new(320, 180));
    }

    [Theory]
    [InlineData("--size 800x600 --offscreen", 800, 600, true, 1)]
    [InlineData("--OffScreen --somethingElse --pictures there --at 0.5,1.5", 1280, 720, true, 2)]
    [InlineData("", 1280, 720, false, 1)]
    public void It_reads_its_command_line(string line, int width, int height, bool offscreen, int moments)
    {
        var options = Options.Read(line.Split(' ', StringSplitOptions.RemoveEmptyEntries))!;
        Assert.Equal((width, height, offscreen, moments), (options.Width, options.Height, options.Offscreen, options.Moments.Count));
    }

    [Theory]
    [InlineData("--size")]
    [InlineData("--size 0x10")]
    [InlineData("--size 800")]
    [InlineData("--at soon")]
    [InlineData("--pictures")]
    [InlineData("--help")]
    public void It_refuses_what_it_cannot_understand(string line) => Assert.Null(Options.Read(line.Split(' ')));
}
