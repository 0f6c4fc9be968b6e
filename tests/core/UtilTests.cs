using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class UtilTests : WorldTest
{
    interface IFocus;

    sealed class Button : Component, IFocus
    {
        public int size;
    }

    Button NewButton(string name = "Button") => scene.Add(new SceneObject(name) { new Button() }).Get<Button>()!;

    [Fact]
    public void References_forget_what_is_destroyed()
    {
        Button a = NewButton(), b = NewButton();
        var followed = new WeakRef<Button>(a);
        var focus = new WeakInterfaceReference<IFocus>(a);
        Assert.True(followed && focus.IsAlive);
        Assert.Same(a, focus.Value);
        List<WeakInterfaceReference<IFocus>> references = [];
        WeakInterfaceReference<IFocus>.ConvertList([b, a, b], references);

        a.Object.Destroy();
        Assert.False(followed || focus.IsAlive);
        Assert.Null((Button?)followed);
        Assert.Null(focus.Value);
        Assert.Equal("null (Tests.Core.UtilTests+IFocus)", focus.ToString());
        List<IFocus?> values = [];
        WeakInterfaceReference<IFocus>.ConvertList(references, values);
        Assert.Equal([b, null, b], values);

        followed.Target = b;
        Assert.Same(b, followed.Target);
        followed.Target = null;
        Assert.False(followed.IsAlive);
        WeakRef<Button>? missing = null;
        Assert.False(missing);
        Assert.Null((Button?)missing);
        Assert.False(new WeakInterfaceReference<object>("no component").IsAlive);
    }

    [Fact]
    public void A_reference_keeps_nothing_alive()
    {
        var held = Held();
        GC.Collect();
        Assert.Null(held.Target);

        static WeakRef<object> Held() => new(new object());
    }

    [Fact]
    public void Stamps_tell_how_long_ago_something_was()
    {
        Assert.Equal(int.MaxValue, FrameStamp.minValue.framesSince);
        Frames(3, 0.05);
        var then = FrameStamp.now;
        Assert.True(then.isCurrentFrame);
        Assert.Equal(0, then.framesSince);
        Time.Scale = 0;
        Frames(2, 0.05);
        Assert.False(then.isCurrentFrame);
        Assert.Equal((2, 0, 0.1f), (then.framesSince, then.timeSince, MathF.Round(then.unscaledTimeSince, 4)));
        Assert.Equal(2, (FrameStamp.now - then).frame);
        Assert.Equal((int.MaxValue, float.PositiveInfinity), (FrameStamp.minValue.framesSince, FrameStamp.minValue.unscaledTimeSince));
        Assert.Equal((-int.MaxValue + 5, float.NegativeInfinity), (FrameStamp.maxValue.framesSince, FrameStamp.maxValue.timeSince));
        Assert.Equal("00042 3.50s ( 4.25s)", new FrameStamp(42, 3.5, 4.25).ToString());
    }

    [Fact]
    public void A_cached_value_is_worked_out_once_a_frame()
    {
        var calls = 0;
        var cache = new FrameCache<float>(() => ++calls);
        Assert.Equal(0, cache.value);
        Frames();
        Assert.Equal(2, cache.value + cache.value);
        Frames(3);
        Assert.Equal(2, (float)cache);
    }

    [Fact]
    public void Tickers_are_due_once_a_period_and_spread()
    {
        var tickers = Enumerable.Range(0, 50).Select(_ => new StaggeredTicker(100)).ToArray();
        var ticks = new int[tickers.Length];
        var most = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            Frames(1, 1 / 60.0);
            var now = 0;
            for (var i = 0; i < tickers.Length; i++)
            {
                if (!tickers[i].Tick4()) continue;
                ticks[i]++;
                now++;
            }
            most = Math.Max(most, now);
        }
        Assert.All(ticks, t => Assert.InRange(t, 39, 41));
        Assert.InRange(most, 4, 25);

        Frames(1, 0.1);
        Assert.True(tickers[0].Tick16());
        Time.Scale = 0;
        Frames();
        Assert.DoesNotContain(tickers, t => t.Tick16());
    }

    [Fact]
    public void Copies_stand_where_they_are_put()
    {
        var template = new SceneObject("Template") { new Button { size = 1 }, new Button { size = 2 } };
        template.Transform.Position = new(9, 9, 9);
        var second = (Button)template.Components[2];
        var parent = scene.Add(new SceneObject("Parent"));
        parent.Transform.Position = new(1, 0, 0);

        var copy = parent.InstantiateUnder(second, new(10, 0, 0), name: "Copy");
        Assert.Equal((2, "Parent/Copy"), (copy.size, copy.Object.Path));
        Assert.True(copy.Transform.Position.Near(new(10, 0, 0)));
        Assert.Equal("Template", parent.InstantiateUnder(template).Name);

        var panel = scene.Add(new SceneObject("Panel", new RectTransform()));
        panel.Transform.Position = new(100, 100, 0);
        var icon = panel.InstantiateUnder(new SceneObject("Icon", new RectTransform()), new(10, 0, 0));
        Assert.True(icon.Transform.LocalPosition.Near(new(10, 0, 0)));

        Assert.Equal(2, parent.AddCopy(second).size);
    }

    [Fact]
    public void Things_are_found_below()
    {
        var root = scene.Add(new SceneObject("Root")
        {
            new SceneObject("A") { new Button(), new SceneObject("X") { new SceneObject("Deep") } },
            new SceneObject("B") { new Button(), new SceneObject("X") },
            new SceneObject("C") { new SceneObject("Top") { new Button() } },
        });
        SceneObject a = root.Children[0], b = root.Children[1];
        b.Active = false;
        Assert.Equal([a], root.ChildComponents<IFocus>().Select(f => ((Button)f).Object));
        Assert.Equal([a, b], root.ChildComponents<Button>(includeInactive: true).Select(f => f.Object));
        Assert.Same(a.Children[0], root.FindDeep("X"));
        Assert.Same(a.Children[0].Children[0], root.FindDeep("X/Deep"));
        Assert.Same(b.Children[0], root.FindDeep("B/X"));
        Assert.Null(root.FindDeep("Y"));
        Assert.True(a.IsDescendantOf(root) && a.IsDescendantOf(a));
        Assert.False(root.IsDescendantOf(a));
        root.DestroyChildren();
        Assert.Empty(root.Children);
    }

    [Fact]
    public void A_mirrored_thing_can_be_turned_back()
    {
        var parent = scene.Add(new SceneObject("Mirror"));
        var child = parent.Add(new SceneObject("Child"));
        child.Transform.LocalScale = new(2, 3, 4);
        child.Transform.Unmirror();
        Assert.Equal(new(2, 3, 4), child.Transform.LocalScale);
        parent.Transform.LocalScale = new(-1, 1, 1);
        child.Transform.Unmirror();
        Assert.Equal(new(-2, 3, 4), child.Transform.LocalScale);
    }

    [Fact]
    public void Lists_are_shuffled_fairly_or_by_weight()
    {
        Chance.Main.Seed(1);
        var first = new int[4];
        for (var i = 0; i < 4000; i++)
        {
            List<int> list = [0, 1, 2, 3];
            list.Shuffle();
            first[list[0]]++;
            Assert.Equal(6, list.Sum());
        }
        Assert.All(first, f => Assert.InRange(f, 850, 1150));

        var heavyFirst = 0;
        for (var i = 0; i < 2000; i++)
        {
            List<int> weights = [0, 1, 3, 0];
            weights.ShuffleWeighted(w => w);
            Assert.Equal(0, weights[2] + weights[3]);
            if (weights[0] == 3) heavyFirst++;
        }
        Assert.InRange(heavyFirst, 1550, 1780);   // five times out of six

        List<(int Key, char Name)> pairs = [(2, 'a'), (1, 'b'), (2, 'c'), (0, 'd'), (1, 'e')];
        pairs.StableSort((a, b) => a.Key - b.Key);
        Assert.Equal("dbeac", string.Concat(pairs.Select(p => p.Name)));
    }

    sealed class Page : ScriptableObjectSingleton<Page>
    {
        public int number;
    }

    [Fact]
    public void There_is_one_page_of_settings()
    {
        Assert.False(Page.HasInstance);
        Assert.Equal(0, Page.Instance.number);
        Assert.Same(Page.Instance, Assets.One<Page>());
        Assert.Throws<InvalidOperationException>(() => Assets.Enter(new Page()));
        Assets.Clear();
        Assert.False(Page.HasInstance);
        var page = Assets.Enter(new Page { number = 3 });
        Assert.Same(page, Page.Instance);
        Assert.False(page.Copy().IsEntered);
    }

    [Fact]
    public void Extra_scenes_are_loaded_once()
    {
        Scenes.Define("Battle", () => new SceneObject("Root") { new Button(), new SceneObject("Below") { new Below() } });
        var load = ExtraSceneManagement.LoadIfAbsent("Battle");
        Assert.NotNull(load);
        Assert.Null(ExtraSceneManagement.LoadIfAbsent("Battle"));
        Assert.Null(ExtraSceneManagement.FindInScene<Button>("Battle"));
        Frames(2);
        Assert.NotNull(ExtraSceneManagement.FindInScene<IFocus>("Battle"));
        Assert.Null(ExtraSceneManagement.FindInScene<Below>("Battle"));
        Assert.Null(ExtraSceneManagement.FindInScene<Button>("battle"));
    }

    sealed class Below : Component;
}
