using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Stack = Varnhold.Skerrywar.Stack;

namespace Tests.Core;

public sealed class StateTests : WorldTest
{
    readonly List<string> log = [];

    State Make(string name, SceneObject? parent = null, bool active = false, bool exclusive = false)
    {
        var state = new State { exclusive = exclusive };
        var thing = new SceneObject(name) { state };
        thing.Active = active;
        if (parent is null) scene.Add(thing);
        else parent.Add(thing);
        state.Activated += () => log.Add("+" + name);
        state.Deactivated += () => log.Add("-" + name);
        state.ActiveChanged += on => log.Add((on ? "on " : "off ") + name);
        return state;
    }

    string Taken()
    {
        var text = string.Join(" ", log);
        log.Clear();
        return text;
    }

    [Fact]
    public void Switching_puts_out_rivals_first_then_wakes_ancestors_then_the_state()
    {
        var top = Make("top", active: true).Object;
        var a = Make("a", top, active: true, exclusive: true);
        var a1 = Make("a1", a.Object, active: true);
        var b = Make("b", top, exclusive: true);
        var b1 = Make("b1", b.Object);
        var bystander = Make("c", top, active: true);

        b1.Activate();
        // The rival goes off when the exclusive ancestor comes on, which is before the state itself tells anything.
        Assert.Equal("-a1 off a1 -a off a +b on b +b1 on b1", Taken());
        Assert.True(bystander.IsActive);

        b.Deactivate();
        Assert.Equal("-b1 off b1 -b off b", Taken());
        b.Activate();
        Assert.Equal("+b on b", Taken());
        Assert.False(b1.IsActive);
        Assert.False(a1.IsActive);
        b.SetActive(true);
        Assert.Equal("", Taken());
        b.Restart();
        Assert.Equal("-b off b +b on b", Taken());
    }

    [Fact]
    public void Updates_reach_a_state_whose_object_is_on()
    {
        var top = Make("top", active: true);
        var a = Make("a", top.Object);
        var updates = 0;
        a.Updating += () => updates++;
        Frames(2);
        Assert.Equal(0, updates);
        a.Activate();
        Assert.Equal(1, updates);
        Frames(2);
        Assert.Equal(3, updates);
        top.Object.Active = false;
        Frames(2);
        Assert.Equal(3, updates);
    }

    sealed class Observer : Component, IStackObserver
    {
        public int told;
        public void OnStackChanged(Stack stack) => told++;
    }

    [Fact]
    public void The_stack_starts_the_game_and_tells_of_each_switch_once()
    {
        var observer = new Observer();
        var states = new SceneObject("States") { new SceneObject("Off") { observer } };
        states.Children[0].Active = false;
        var start = Make("start", states, exclusive: true);
        var menu = Make("menu", states, exclusive: true);
        var options = Make("options", menu.Object);
        states.Add(new Stack { startState = start, menuState = menu });
        scene.Add(states);
        Assert.False(start.IsActive);
        Frames();
        Assert.True(start.IsActive);
        Assert.Equal(1, observer.told);
        Taken();
        options.Activate();
        Assert.Equal("-start off start +menu on menu +options on options", Taken());
        Assert.Equal(2, observer.told);
        Assert.Same(menu, Stack.Instance.menuState);
    }

    sealed class Panel : Component, IUIVisibility
    {
        public readonly List<string> calls = [];
        public bool visible { get; set; }
        public float alpha => 1;
        public void SetVisible(bool visible, bool instant) => calls.Add($"{visible} {instant}");
    }

    [Fact]
    public void Rules_over_states_switch_things()
    {
        State a = Make("a"), b = Make("b"), pause = Make("pause");
        List<State.Rule> Rules() =>
        [
            new() { states = [a, b] },
            new() { type = State.RuleType.CantHave, states = [pause] },
        ];
        var plain = new StateDependent { rules = Rules() };
        var animated = new StateDependent { rules = Rules() };
        var panel = new Panel();
        var wired = new StateChangeEvent { rules = Rules() };
        var counts = new List<string>();
        wired.whenTrue += () => counts.Add("yes");
        wired.whenFalse += () => counts.Add("no");
        scene.Add(new SceneObject("Plain") { plain });
        scene.Add(new SceneObject("Animated") { animated, panel });
        foreach (var listener in new StateListener[] { plain, animated, wired })
        {
            if (listener.Object is null) scene.Add(new SceneObject("Wired") { listener });
            listener.OnGameAwake();
        }
        Assert.False(plain.Object.Active);
        Assert.Equal(["False False", "False True"], panel.calls);

        b.Activate();
        a.Activate();
        Assert.True(plain.Object.Active);
        pause.Activate();
        Assert.False(plain.Object.Active);
        Assert.Equal(["True False", "False False"], panel.calls[2..]);
        Assert.Equal(["no", "yes", "no"], counts);

        panel.Object.Active = false;
        Assert.Equal("False True", panel.calls[^1]);
        var free = new StateDependent();
        scene.Add(new SceneObject("Free") { free }).Active = false;
        free.OnGameAwake();
        Assert.True(free.Object.Active);
    }

    sealed class Manager : Singleton<Manager>;

    [Fact]
    public void The_one_manager_is_the_last_that_was_made_and_lives()
    {
        Assert.False(Manager.HasInstance);
        var first = scene.Add(new SceneObject("First") { new Manager() }).Get<Manager>()!;
        Assert.Same(first, Manager.Instance);
        var second = scene.Add(new SceneObject("Second") { new Manager() }).Get<Manager>()!;
        Assert.Same(second, Manager.Instance);
        second.Object.Destroy();
        Assert.Same(first, Manager.Instance);
        first.Destroy();
        Assert.Null(Manager.Instance);
    }
}
