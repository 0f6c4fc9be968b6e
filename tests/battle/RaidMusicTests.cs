using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class RaidMusicTests : BattlefieldTest
{
    readonly SoundBook before = Sounds.Book;

    public RaidMusicTests() => Sounds.Book = new(("test.sound", """
        event Mus/Ashore
          loop 1
          noise pink
        event Mus/WhileFighting
          loop 1
          noise pink
        event Mus/Relief
          loop 1
          noise pink
        """));

    [Fact]
    public void Drums_last_until_the_last_raider_has_been_gone_for_a_while()
    {
        island.raid = new();
        var music = new RaidMusic();
        music.OnSetup(island);
        scene.Add(new SceneObject("Music") { music });
        Frames(2);
        Assert.Equal("", Heard);
        var band = Raid(SpotAt(0, 0));
        Frames(2);
        Assert.Equal("Ashore", Heard);
        band.agents[0].Get<VikingAgent>()!.kind = VikingType.Tank;
        Frames(2);
        Assert.Equal("Ashore WhileFighting", Heard);
        foreach (var raider in band.agents.ToArray()) raider.dead.Activate();
        Frames(60);
        Assert.Equal("Ashore", Heard);
        Frames(80);
        Assert.Equal("", Heard);    // nobody is relieved, since no more ships are to come
    }

    static string Heard => string.Join(' ', Sounds.Names.Where(static name => Sounds.IsPlaying(name)).Select(static name => name[4..]));

    public override void Dispose()
    {
        Sounds.Book = before;
        base.Dispose();
    }
}
