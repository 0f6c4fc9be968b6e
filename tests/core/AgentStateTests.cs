using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class AgentStateTests : WorldTest
{
    readonly AgentStateRoot root = new(4);
    readonly List<string> log = [];

    AgentState State(string name, AgentState? parent = null, bool active = false, bool exclusive = false)
    {
        var state = new AgentState(name, parent ?? root.rootState, active, exclusive);
        state.onEnter += () => log.Add("+" + name);
        state.onExit += () => log.Add("-" + name);
        state.onActiveChanged += on => log.Add((on ? "on " : "off ") + name);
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
        var a = State("a", active: true, exclusive: true);
        var a1 = State("a1", a, active: true);
        var b = State("b", exclusive: true);
        var b1 = State("b1", b);
        var bystander = State("c", active: true);
        Taken();

        Assert.True(b1.SetActive(true));
        Assert.Equal("-a1 off a1 -a off a +b on b +b1 on b1", Taken());
        Assert.False(b1.SetActive(true));
        Assert.True(bystander.isActive);

        b.Deactivate();
        Assert.Equal("-b1 off b1 -b off b", Taken());
        b.Activate();
        Assert.False(b1.isActive);
        Assert.False(a1.isActive);
    }

    [Fact]
    public void A_state_falls_vacant_when_its_last_exclusive_child_goes()
    {
        var slot = State("slot", active: true);
        slot.onVacant += () => log.Add("vacant");
        var (a, b) = (State("a", slot, exclusive: true), State("b", slot, exclusive: true));
        Taken();
        a.Activate();
        b.Activate();
        Assert.DoesNotContain("vacant", Taken());
        b.Deactivate();
        Assert.EndsWith("vacant", Taken());
        slot.Deactivate();
        Assert.DoesNotContain("vacant", Taken());
        slot.Activate();
        Assert.Equal("+slot on slot vacant", Taken());
        slot.onEnter += () => a.Activate();
        slot.Deactivate();
        Taken();
        slot.Activate();
        Assert.DoesNotContain("vacant", Taken());
    }

    [Fact]
    public void A_pass_follows_changes_at_once_and_runs_nothing_twice()
    {
        var early = State("early");
        var first = State("first", active: true);
        var gone = State("gone", active: true);
        var late = State("late");
        var last = State("last", active: true);
        foreach (var state in new[] { early, first, gone, late, last }) state.AddUpdate(() => log.Add(state.name));
        var once = true;
        first.AddUpdate(() =>
        {
            if (!once) return;
            once = false;
            early.Activate();
            first.Deactivate();
            gone.Deactivate();
            late.Activate();
        });
        Taken();
        root.UpdateStates();
        Assert.Equal("first late last", string.Join(" ", log.Where(l => l is "early" or "first" or "gone" or "late" or "last")));
        Taken();
        root.UpdateStates();
        Assert.Equal("early late last", Taken());

        log.Capacity = 1000;
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 10; i++) root.UpdateStates();
        }));

        root.Clear();
        Taken();
        root.UpdateStates();
        Assert.Equal("", Taken());
        Assert.Equal("Root", root.rootState.name);
    }

    [Fact]
    public void States_know_how_long_they_have_been_so()
    {
        var state = State("a", active: true);
        Frames(10, 0.05);
        Assert.Equal(0.5f, state.timeActive, 4);
        Assert.Equal(0, state.timeInactive);
        state.Deactivate();
        Frames(1, 0.05);
        Assert.Equal((0, 0.05f), (state.timeActive, MathF.Round(state.timeInactive, 4)));
        var heard = new List<bool>();
        state.AddActiveChangedListener(heard.Add);
        state.Activate();
        Assert.Equal([false, true], heard);
    }
}
