/*
 * Checks RunGit both where git answers and where it can't be started: either failure gives an
 * empty text, but only a missing git is complained about.
 */
using Varnhold.Skerrywar;

namespace Tests.App;

public sealed class SourceRevisionTests : WorldTest
{
    [Fact]
    public void What_git_says_comes_without_its_line_end_and_its_complaints_dont_come()
    {
        Assert.Matches("^git version [^\n]+$", SourceRevision.RunGit("--version"));
        Assert.Equal("", SourceRevision.RunGit("no-such-command"));
        Assert.Empty(complaints);
    }

    [Fact]
    public void Without_git_nothing_is_known()
    {
        // PATH belongs to the whole process, so it is put back even if the check fails.
        var path = Environment.GetEnvironmentVariable("PATH");
        Environment.SetEnvironmentVariable("PATH", "/nowhere");
        try { Assert.Equal("", SourceRevision.RunGit("--version")); }
        finally { Environment.SetEnvironmentVariable("PATH", path); }
        Assert.StartsWith("Attempting to call git command failed\n", Assert.Single(complaints));
    }
}
