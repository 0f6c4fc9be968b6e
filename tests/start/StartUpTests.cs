using Varnhold.Skerrywar;

namespace Tests.Start;

public sealed class StartUpTests : WorldTest
{
    static readonly List<string> log = [];

    public StartUpTests() => log.Clear();

    sealed class Participant : Component, IGameSetup
    {
        protected override void OnCreate() => log.Add("create " + Name);
        public void OnGameAwake() => log.Add(Name);
        protected override void OnStart() => log.Add("start " + Name);
    }

    [Fact]
    public void Everybody_below_is_set_up_once_before_anything_starts()
    {
        var off = new SceneObject("Off") { new Participant() };
        off.Active = false;
        scene.Add(new SceneObject("Game")
        {
            new GameSetup(), new Participant(),
            new SceneObject("A") { new Participant(), new SceneObject("A1") { new Participant() } },
            off,
        });
        Assert.Equal("Game A A1 Off create Game create A create A1", string.Join(" ", log));
        Frames();
        off.Active = true;
        Assert.Single(log, "Off");
    }

    [Fact]
    public void Work_from_other_threads_runs_in_order_on_the_main_thread()
    {
        scene.Add(new SceneObject("Master") { new GameMaster() });
        var main = Thread.CurrentThread;
        var threads = Enumerable.Range(0, 4).Select(t => new Thread(() =>
        {
            for (var i = 0; i < 200; i++)
            {
                var number = i;
                GameMaster.PostToMainThread(() => log.Add($"{t}:{number}:{Thread.CurrentThread == main}"));
            }
        })).ToArray();
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        Frames();
        for (var t = 0; t < 4; t++)
            Assert.Equal(Enumerable.Range(0, 200).Select(i => $"{t}:{i}:True"), log.Where(l => l[0] - '0' == t));

        log.Clear();
        GameMaster.PostToMainThread(null);
        GameMaster.PostToMainThread(() => GameMaster.PostToMainThread(() => log.Add("last")));
        GameMaster.PostToMainThread(() => throw new InvalidOperationException());
        GameMaster.PostToMainThread(() => log.Add("third"));
        Frames();
        Assert.Equal(["third", "last"], log);
        Frames();
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void The_end_of_the_program_is_known_in_time()
    {
        scene.Add(new SceneObject("Master") { new GameMaster() });
        Assert.False(GameMaster.IsQuitting);
        Scenes.Quit();
        Assert.True(GameMaster.IsQuitting);
        scene.Add(new SceneObject("Master of the next start") { new GameMaster() });
        Assert.False(GameMaster.IsQuitting);
    }
}
