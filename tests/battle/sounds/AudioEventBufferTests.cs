using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class AudioEventBufferTests : Engine.Sound.SoundTest
{
    readonly AudioEventBuffer buffer = new();

    public AudioEventBufferTests()
    {
        Read(string.Join('\n', Enumerable.Range(0, 9).Select(static i => $"event Sfx/{i}\n  loop 1\n  noise pink")));
        scene.Add(new SceneObject("Buffer") { buffer });
        SetUp();
    }

    void SetUp()
    {
        buffer.OnAwake(null!);
        for (var steps = buffer.OnSetup(null!); steps.MoveNext();) { }
    }

    Component Somebody() => scene.Add(new SceneObject("Somebody")).Transform;

    static string Heard => string.Concat(Enumerable.Range(0, 9).Where(static i => Sounds.IsPlaying($"Sfx/{i}")));

    [Fact]
    public void A_crowd_is_heard_as_a_few()
    {
        var crowd = Enumerable.Range(0, 20).Select(_ => Somebody()).ToArray();
        foreach (var one in crowd) buffer.RequestEvent("Sfx/0", one);
        Assert.Equal([1, 2, 3, 3], Enumerable.Range(0, 4).Select(_ =>
        {
            Frames();
            return crowd.Count(static one => Sounds.IsPlaying("Sfx/0", one.Object));
        }));
    }

    [Fact]
    public void Steps_of_a_crowd_keep_a_distance()
    {
        buffer.spacing = 0.1f;
        var crowd = Enumerable.Range(0, 60).Select(_ => Somebody()).ToArray();
        var heard = new HashSet<Component>();
        foreach (var one in crowd)
        {
            buffer.RequestEvent("Sfx/0", one);
            Frames();
            heard.UnionWith(crowd.Where(static other => Sounds.IsPlaying("Sfx/0", other.Object)));
        }
        Assert.InRange(heard.Count, 6, 16);
    }

    [Fact]
    public void What_was_not_heard_for_longest_comes_first_and_two_at_once()
    {
        Component[] all = [Somebody(), Somebody(), Somebody()];
        foreach (var one in all) buffer.RequestEvent("Sfx", "0", one);
        Frames();
        Assert.Equal("0", Heard);
        foreach (var name in (string[])["Sfx/1", "Sfx/2"]) buffer.RequestEvent(name, Somebody());
        Frames();
        Assert.Equal("012", Heard);
        for (var i = 3; i < 6; i++) buffer.RequestEvent($"Sfx/{i}", Somebody());
        Frames();
        Assert.Equal(5, Heard.Length);
        Frames();
        Assert.Equal("012345", Heard);
    }

    [Fact]
    public void Who_is_gone_or_comes_too_late_is_not_heard()
    {
        var gone = Somebody();
        buffer.RequestEvent("Sfx/0", gone);
        gone.Object.Destroy();
        buffer.RequestEvent("Sfx/missing", Somebody());
        Frames(2);
        Assert.Equal("", Heard);

        for (var i = 0; i < 9; i++) buffer.RequestEvent($"Sfx/{i}", Somebody());   // one more than there is room for
        Frames(9);
        Assert.DoesNotContain("8", Heard);

        buffer.RequestEvent("Sfx/8", Somebody());
        buffer.OnWipe(null!);
        SetUp();
        Frames();
        Assert.DoesNotContain("8", Heard);
        buffer.RequestEvent("Sfx/8", Somebody());
        Frames();
        Assert.Contains("8", Heard);
    }
}
