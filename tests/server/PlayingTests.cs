using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>What a player lives through who begins, fights and learns.</summary>
public sealed class PlayingTests : ServerTest
{
    [Fact]
    public void ANewPlayerIsAskedForNothingAndCanPlayAtOnce()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        Assert.True(init.Uid > 0);
        Assert.Equal(3, init.Hero.Count);
        Assert.Equal([1], init.StoryInfo.Select(static story => story.StoryId));
        Assert.Equal([1, 2, 3, 4, 5], init.Resources.Select(static resource => resource.ConfigId));
    }
}
