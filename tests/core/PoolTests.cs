using Qel.Pools;
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class PoolTests : WorldTest
{
    sealed class Row : DefaultPoolableMono, IPoolable
    {
        public readonly List<string> calls = [];
        public ElementPool<Row>? pool { get; private set; }

        void IPoolable.SetPool<T>(ElementPool<T> pool)
        {
            this.pool = pool as ElementPool<Row>;
            calls.Add("set");
        }

        public override void OnRemoved()
        {
            base.OnRemoved();
            calls.Add("out");
        }

        public override void OnReturned()
        {
            base.OnReturned();
            calls.Add("in");
        }
    }

    readonly SceneObject list = new("List");

    public PoolTests() => scene.Add(list);

    Row NewRow(string name = "Row") => list.Add(new SceneObject(name) { new Row() }).Get<Row>()!;

    [Fact]
    public void Elements_come_back_in_their_order()
    {
        var pool = new ElementPool<Row>(NewRow());
        Row a = pool.Get(), b = pool.Get(), c = pool.Get();
        Assert.Equal(["set", "out"], a.calls);
        Assert.Same(pool, a.pool);
        Assert.Equal((list, true), (a.Object.Parent, a.Object.ActiveInScene));
        Assert.Equal([a, b, c], pool.inUse);

        pool.ReturnAll();
        Assert.False(a.Object.Active);
        Assert.Equal([a, b, c], [pool.Get(), pool.Get(), pool.Get()]);
        Assert.Equal(4, list.Children.Count);

        pool.Reserve(5);
        Assert.Equal((5, 2), (pool.GetTotalCount(), pool.available.Count));
        Assert.Equal(["set", "in"], pool.available[0].calls);
        pool.Reserve(1);
        Assert.Equal(5, pool.GetTotalCount());
    }

    [Fact]
    public void A_returned_element_comes_home_once()
    {
        var pool = new ElementPool<Row>(NewRow());
        Row a = pool.Get(), b = pool.Get();
        b.Object.SetParent(scene.Add(new SceneObject("Elsewhere")));
        b.pool!.Return(b);
        pool.Return(b);
        Assert.Same(list, b.Object.Parent);
        Assert.Equal([b], pool.available);
        Assert.Same(b, pool.Get());
        Assert.NotSame(b, pool.Get());
        pool.Return(a);
        Assert.Equal(1, a.Object.SiblingIndex);
    }

    [Fact]
    public void Destroyed_elements_are_forgotten_and_stop_nothing()
    {
        var pool = new ElementPool<Row>(NewRow());
        var rows = Enumerable.Range(0, 4).Select(_ => pool.Get()).ToArray();
        pool.Return(rows[0]);
        rows[0].Object.Destroy();
        rows[2].Object.Destroy();
        Assert.Equal([rows[1], rows[3]], pool.inUse);
        pool.ReturnAll();
        Assert.Empty(pool.inUse);
        Assert.Equal([rows[3], rows[1]], pool.available);
        list.Destroy();
        Assert.False(pool.HasExample);
        Assert.Throws<InvalidOperationException>(pool.Get);
    }

    [Fact]
    public void A_pool_may_take_over_what_stands_there()
    {
        Row a = NewRow("a"), b = NewRow("b"), c = NewRow("c");
        var pool = new ElementPool<Row>(list.AllBelow<Row>());
        Assert.Equal([b, c], pool.available);
        Assert.Equal(["set", "in"], b.calls);
        Assert.Empty(a.calls);
        Assert.False(a.Object.Active);
        Assert.Equal([c, b], [pool.Get(), pool.Get()]);
        Assert.Equal("a", pool.Get().Name);
    }

    class Arrow : SelfPoolingPrefab
    {
        public int spawned, instantiated;
        protected override void OnSpawned() => spawned++;
        protected override void OnInstantiated() => instantiated++;
    }

    PoolManager Manager(params SelfPoolingPrefab[] templates) =>
        scene.Add(new SceneObject("Pools") { new PoolManager { DefaultPools = templates } }).Get<PoolManager>()!;

    static Arrow Template(int size, bool canGrow = false, int maxSize = 256)
    {
        var arrow = new Arrow { initialPoolSize = size, canGrow = canGrow, maxSize = maxSize };
        _ = new SceneObject("Arrow") { arrow };
        return arrow;
    }

    [Fact]
    public void Copies_of_a_template_are_used_in_turn()
    {
        var template = Template(3);
        var manager = Manager(template);
        var steps = manager.OnSetup(null!);
        var count = 0;
        while (steps.MoveNext()) count++;
        Assert.Equal(3, count);

        Arrow a = template.GetInstance<Arrow>()!, b = template.GetInstance<Arrow>()!, c = template.GetInstance<Arrow>()!;
        Assert.Equal("Pools/Container/ArrowPool/Arrow", a.Object.Path);
        Assert.Equal((1, 1, true), (a.instantiated, a.spawned, a.Object.ActiveInScene));
        Assert.Null(template.GetInstance());
        Assert.Equal(["Pool failed to spawn an item"], complaints);

        b.ReturnToPool();
        a.ReturnToPool();
        Assert.Same(a, template.GetInstance());
        Assert.Same(b, template.GetInstance());
        Assert.Equal(2, b.spawned);
        manager.OnWipe(null!);
        Assert.False(a.Object.Active || b.Object.Active || c.Object.Active);

        manager.OnExitCampaign(null!, null!);
        Assert.True(a.IsDestroyed);
        Assert.Empty(manager.container.Children);
        complaints.Clear();
        Assert.NotNull(template.GetInstance());
        Assert.Equal(["Self-Pooling Prefab [Arrow] is being created on-demand (add it to the pool manager)"], complaints);
    }

    [Fact]
    public void A_template_makes_more_copies_up_to_its_limit()
    {
        var template = Template(4, canGrow: true, maxSize: 10);
        var manager = Manager(template);
        template.Initialize();
        var counts = new List<int>();
        for (var i = 0; i < 10; i++)
        {
            Assert.NotNull(template.GetInstance());
            counts.Add(manager.container.Children[0].Children.Count);
        }
        Assert.Equal([4, 4, 4, 4, 8, 8, 8, 8, 10, 10], counts);
        Assert.Null(template.GetInstance());
        Assert.Equal(["Pool failed to grow beyond 10", "Pool failed to spawn an item"], complaints);
    }

    [Fact]
    public void A_copy_survives_the_ship_it_sticks_in_and_a_destroyed_one_is_replaced()
    {
        var template = Template(2);
        Manager(template);
        template.Initialize();
        var ship = scene.Add(new SceneObject("Ship"));
        Arrow a = template.GetInstance<Arrow>()!, b = template.GetInstance<Arrow>()!;
        a.Object.SetParent(ship);
        ship.Active = false;
        Assert.Equal(("ArrowPool", false), (a.Object.Parent!.Name, a.Object.Active));
        Assert.Same(a, template.GetInstance());

        ship.Active = true;
        a.Object.SetParent(ship);
        ship.Destroy();
        var c = template.GetInstance<Arrow>()!;
        Assert.Equal((1, 1), (c.instantiated, c.spawned));
        Assert.True(b.Object.Active);
        Assert.Null(template.GetInstance());
        b.Object.Destroy();
        template.RepairPool();
        Assert.NotNull(template.GetInstance());
        Assert.Null(template.GetInstance());
    }

    sealed class Mine : PoolablePrefab
    {
        public string calls = "";
        protected internal override void OnPoolCreated() => calls += "c";
        protected internal override void OnPoolSpawned() => calls += "s";
        protected internal override void OnPoolReturned() => calls += "r";
    }

    [Fact]
    public void Mines_rest_in_a_pool_that_makes_more_when_it_is_empty()
    {
        Mine template = new(), other = new();
        _ = new SceneObject("Mine") { template };
        _ = new SceneObject("Bomb") { other };
        template.Transform.LocalRotation = Maths.Euler(0, 90, 0);
        template.Transform.LocalPosition = new(1, 2, 3);
        scene.Add(new SceneObject("Pools") { new PooledPrefabManager { defaults = [new(template, 2)] } });

        var beach = scene.Add(new SceneObject("Beach"));
        beach.Transform.Position = new(5, 0, 0);
        Mine a = template.Spawn<Mine>(beach), b = template.Spawn<Mine>();
        Assert.Equal("crs", a.calls);
        Assert.Equal((beach, new Vector3(1, 2, 3)), (a.Object.Parent, a.Transform.Position));
        Assert.Equal((null, scene, true), (b.Object.Parent, b.Object.Scene, b.Object.ActiveInScene));
        Assert.Equal(template.Transform.LocalRotation, a.templateLocalRotation);
        Assert.Empty(complaints);
        Assert.Equal("cs", template.Spawn<Mine>().calls);
        Assert.Equal(["Mine pool empty, instantiating"], complaints);

        a.ReturnToPool();
        a.ReturnToPool();
        Assert.False(a.Object.ActiveInScene);
        Assert.Same(a, template.Spawn<Mine>());
        Assert.NotSame(a, template.Spawn<Mine>());

        complaints.Clear();
        other.Spawn<Mine>();
        Assert.Equal(["No pool for Bomb, creating one"], complaints);
    }

    [Fact]
    public void Lists_are_found_by_their_room()
    {
        List<short> small = new(16), middle = new(64), large = new(256);
        foreach (var list in new[] { large, small, middle }) ListPool<short>.Release(list);
        Assert.Throws<InvalidOperationException>(() => ListPool<short>.Release(middle));
        Assert.Same(middle, ListPool<short>.Get(32));
        Assert.Same(large, ListPool<short>.Get(512));
        Assert.Same(small, ListPool<short>.Get(100));
        Assert.Equal(1024, ListPool<short>.Get(1024).Capacity);
        middle.Add(1);
        ListPool<short>.Release(middle);
        ListPool<short>.Prewarm(32, 1);
        Assert.Same(middle, ListPool<short>.Get());
        Assert.Empty(middle);
    }

    [Fact]
    public void A_plain_object_is_in_the_pool_once()
    {
        var pool = new GenericPool<List<int>>(null, l => l.Clear());
        List<int> a = pool.Get(), b = pool.Get();
        a.Add(1);
        pool.Release(a);
        pool.Release(b);
        pool.Release(a);
        Assert.Equal(["Internal error. Trying to destroy object that is already released to pool."], complaints);
        Assert.Equal((2, 2, 0), (pool.CreatedCount, pool.InactiveCount, pool.ActiveCount));
        Assert.Same(b, pool.Get());
        Assert.Same(a, pool.Get());
        Assert.Empty(a);
        Assert.NotSame(a, pool.Get());
    }

    sealed class Tool : IPoolable
    {
        public string calls = "";

        public void OnRemoved() => calls += "out ";

        public void OnReturned() => calls += "in ";
    }

    [Fact]
    public void A_pool_for_threads_hands_out_first_what_came_back_last()
    {
        var pool = new ThreadSafePool<Tool>(0);
        var (a, b, c) = (new Tool(), new Tool(), new Tool());
        pool.Return([a, b]);
        pool.Return(c);
        var taken = new List<Tool>();
        pool.TakeInto(taken, 2);
        Assert.Equal([c, b], taken);
        Assert.Equal(("in ", "in out ", "in out "), (a.calls, b.calls, c.calls));
        Assert.Throws<ArgumentOutOfRangeException>(() => pool.TakeInto(taken, 2));
        Assert.Empty(taken);    // what is in the pool must have no other owner
        Assert.Same(a, pool.Take());
        Assert.Throws<ArgumentOutOfRangeException>(() => pool.Take());

        taken.AddRange([a, b, c]);
        pool.Return(taken);
        Assert.Empty(taken);
        pool.TakeInto(taken = new(3));
        Assert.Equal([c, b, a], taken);
        Assert.Equal("in ", new ThreadSafePool<Tool>(1).Take().calls[..3]);
    }

    [Fact]
    public void Threads_never_share_an_array_for_their_work()
    {
        Parallel.For(0, 2000, new() { MaxDegreeOfParallelism = 8 }, i =>
        {
            using var array = WorkArray<int>.Take(i % 100 + 1, i);
            Thread.Yield();
            Assert.All(array.items.AsSpan(0, i % 100 + 1).ToArray(), item => Assert.Equal(i, item));
        });
        var twice = WorkArray<int>.Take(1, 0);
        twice.Dispose();
        twice.Dispose();
        using WorkArray<int> first = WorkArray<int>.Take(1, 0), second = WorkArray<int>.Take(1, 0);
        Assert.NotSame(first, second);
    }
}
