/*
 * Checks what SceneObject.Clone makes of the members of a component. Values are copied, references
 * into the cloned tree are turned to the matching parts of the copy, and references to things
 * outside stay shared. Part has members of many kinds for this; the first test fills them, clones
 * the tree and compares source and copy. The others look at copies of copies, at when a copy
 * wakes, at field types that are refused, and at the real components of two assemblies.
 */
using System.Reflection;

namespace Tests.Engine.Objects;

public sealed class CloneTests : WorldTest
{
    interface IPart;

    /// <summary>
    /// Each copy gets a Store of its own, with size copied and owner turned to the copy's object.
    /// The private readonly list isn't carried over and starts empty.
    /// </summary>
    [ByValue]
    sealed class Store
    {
        public int size = 1;
        public SceneObject? owner;
        readonly List<int> seen = [];
        public List<int> Seen => seen;
    }

    /// <summary>
    /// The reference sits inside a readonly struct, so the copy needs a new Link with To exchanged
    /// and Length kept.
    /// </summary>
    readonly record struct Link(Component? To, float Length);

    struct Pair { public SceneObject? First; public int Count; }

    sealed class Settings : DataAsset;

    /// <summary>
    /// Public fields and publicly settable properties are carried over. Readonly or private fields
    /// and properties with a private setter keep what a new Part gives them, unless Cloned asks for
    /// more.
    /// </summary>
    sealed class Part : Component, IPart
    {
        public int number;
        public float Speed { get; set; } = 1;
        public int Guarded { get; private set; } = 5;
        public readonly List<int> memory = [];
        public Part? partner;
        public IPart? known;
        public SceneObject? place;
        public SceneObject[] places = [];
        public List<Part?> team = [];
        public Link link;
        public Pair[] pairs = [];
        public Store store = new();
        public Settings? settings;
        public Action? onDone;
        public BoundEvent onPlay = new();
        [NotCloned] public int session;
        [Cloned] int hidden;
        int plain;

        public int Played { get; private set; }
        public void Play() => Played++;
        /// <summary>
        /// Writes one value to four members that differ in how they are declared. With 9, the copy
        /// has 9 in hidden alone; Guarded is back at 5, plain and session at 0.
        /// </summary>
        public void Use(int value) => Guarded = hidden = plain = session = value;
        public (int, int) Inner => (hidden, plain);
    }

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_shares_what_lies_outside()
    {
        var outside = new SceneObject("outside") { new Part() };
        var settings = new Settings();
        var (part, other) = (new Part(), new Part());
        var inner = new SceneObject("inner") { other };
        var tree = new SceneObject("tree", layer: 7) { part, inner };
        part.number = 3;
        part.Speed = 2;
        part.Use(9);
        part.memory.Add(1);
        part.partner = other;
        // Lies outside the tree and is held through an interface, so the copy must refer to the
        // very same object.
        part.known = outside.Get<Part>();
        part.place = tree;
        part.places = [inner, outside];
        part.team = [other, null, outside.Get<Part>()];
        part.link = new(other, 4);
        part.pairs = [new Pair { First = inner, Count = 2 }];
        part.store.size = 8;
        part.store.owner = inner;
        part.store.Seen.Add(1);
        part.settings = settings;
        part.onDone = () => { };
        part.Enabled = false;
        part.onPlay.Bind(other, o => o.Play()).Bind(outside.Get<Part>()!, o => o.Play());
        var heard = 0;
        // Has no target that could be exchanged, so the copy's event leaves it out and heard stays
        // 0.
        part.onPlay += () => heard++;
        inner.Active = false;
        inner.Transform.LocalPosition = new(1, 2, 3);

        var copy = tree.Clone(name: "copy");
        var (twin, twinInner) = (copy.Get<Part>()!, copy.Child("inner")!);
        var twinOther = twinInner.Get<Part>()!;

        Assert.Equal(("copy", 7, "inner", false, false), (copy.Name, copy.Layer, twinInner.Name, twinInner.Active, twin.Enabled));
        Assert.Equal(new Vector3(1, 2, 3), twinInner.Transform.Position);
        Assert.Equal((3, 2f, 5, 0), (twin.number, twin.Speed, twin.Guarded, twin.session));
        Assert.Equal((9, 0), twin.Inner);
        Assert.Empty(twin.memory);
        Assert.Same(twinOther, twin.partner);
        Assert.Same(outside.Get<Part>(), twin.known);
        Assert.Same(copy, twin.place);
        Assert.Equal([twinInner, outside], twin.places);
        Assert.Equal([twinOther, null, outside.Get<Part>()], twin.team);
        Assert.Equal(new Link(twinOther, 4), twin.link);
        Assert.Equal((twinInner, 2), (twin.pairs[0].First, twin.pairs[0].Count));
        Assert.NotSame(part.store, twin.store);
        Assert.Equal((8, twinInner), (twin.store.size, twin.store.owner));
        Assert.Empty(twin.store.Seen);
        Assert.Same(settings, twin.settings);
        Assert.Null(twin.onDone);

        twin.onPlay.Invoke();
        // The copy's event played its own inner part and the shared outside one, and left the
        // source's inner part alone.
        Assert.Equal((0, 1, 1, 0), (other.Played, twinOther.Played, outside.Get<Part>()!.Played, heard));
        twinInner.Destroy();
        // A binding whose target is destroyed is passed over: twinOther stays at 1 while the
        // outside part goes to 2.
        twin.onPlay.Invoke();
        Assert.Equal((1, 2), (twinOther.Played, outside.Get<Part>()!.Played));
    }

    [Fact]
    public void A_copy_of_a_copy_is_as_good_as_the_first()
    {
        var part = new Part { places = [new SceneObject("elsewhere")] };
        var tree = new SceneObject("tree") { part };
        part.place = tree;
        // The reference to the root has to move on with each copy and must end at neither the
        // source nor the first copy.
        var second = tree.Clone().Clone();
        Assert.Same(second, second.Get<Part>()!.place);
    }

    [Fact]
    public void A_copy_below_an_active_parent_is_awake_on_return_and_one_of_an_inactive_template_is_not()
    {
        var parent = scene.Add(new SceneObject("parent"));
        var template = new SceneObject("t") { new Recorder() };
        // Empties the record, so that the next Take tells of the clone alone.
        Recorder.Take();
        template.Clone(parent);
        Assert.Equal("t.create t.enable", Recorder.Take());
        template.Active = false;
        // The copy takes over the switched-off state, so it sleeps even below an active parent.
        var off = template.Clone(parent);
        Assert.Equal("", Recorder.Take());
        off.Active = true;
        Assert.Equal("t.create t.enable", Recorder.Take());
    }

    sealed class Careless : Component
    {
        public Dictionary<int, int> table = [];
    }

    [Fact]
    public void A_field_without_a_rule_is_refused_with_its_name()
    {
        // The whole text is searched, as it includes inner exceptions, where the field's name may
        // stand.
        var error = Assert.ThrowsAny<Exception>(() => new SceneObject("a") { new Careless() }.Clone());
        Assert.Contains("Careless.table", error.ToString());
        // Counting up captured ties the lambda to this method's variable, which a copy could not
        // exchange. Bind refuses that and wants lambdas that work on their argument only.
        var captured = 0;
        Assert.Throws<ArgumentException>(() => new BoundEvent().Bind(new Part(), p => captured++));
    }

    [Fact]
    public void Every_component_of_engine_and_game_can_be_copied()
    {
        // Faults are gathered over all types before the assertion, so one run names each component
        // that can't be copied.
        var faults = new List<string>();
        foreach (var type in new[] { typeof(Component).Assembly, Assembly.Load("Skerrywar.Game") }.SelectMany(a => a.GetTypes()))
        {
            // Abstract and open generic types can't be instantiated, so there is nothing to copy.
            if (type.IsAbstract || type.ContainsGenericParameters || !type.IsSubclassOf(typeof(Component))) continue;
            try { ComponentCopier.Of(type).Create(); }
            catch (Exception e) { faults.Add($"{type}: {e.GetBaseException().Message}"); }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}
