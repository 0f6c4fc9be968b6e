/*
 * Checks when components are created, enabled, started, called in each frame, disabled and
 * destroyed, and in what order. Object gives each thing a Recorder, which notes its calls as name
 * and event; a test acts, runs Frames and compares the text from Take. The record is static and
 * Take empties it, so the constructor clears it before each test, and tests call Take again to
 * drop what they don't check. Through a recorder's on hook a test can act in the middle of a call.
 */
namespace Tests.Engine.Objects;

public sealed class LifeCycleTests : WorldTest
{
    public LifeCycleTests() => Recorder.Take();

    /// <summary>
    /// Builds outside any scene, so nothing wakes yet. The names given here are the ones in the
    /// expected texts.
    /// </summary>
    static SceneObject Object(string name, params SceneObject[] children)
    {
        var made = new SceneObject(name) { new Recorder() };
        foreach (var child in children) made.Add(child);
        return made;
    }

    static Recorder Of(SceneObject thing) => thing.Get<Recorder>()!;

    [Fact]
    public void A_tree_wakes_as_it_enters_a_scene_and_starts_before_its_first_frame()
    {
        var tree = Object("a", Object("b"), Object("c"));
        // The tree is in no scene yet, so even running frames must not reach it.
        Frames();
        Assert.Equal("", Recorder.Take(frames: true));

        scene.Add(tree);
        Assert.Equal("a.create a.enable b.create b.enable c.create c.enable", Recorder.Take());

        // 0.02 seconds is long enough for a step; the tests that pass 0.001 get a frame without
        // one. Each phase goes through the whole tree before the next begins.
        Frames(1, 0.02);
        Assert.Equal("a.start b.start c.start a.step b.step c.step a.update b.update c.update a.late b.late c.late",
            Recorder.Take(frames: true));
    }

    [Fact]
    public void Below_an_inactive_parent_nothing_is_created_until_the_parent_goes_on()
    {
        var parent = new SceneObject("parent") { Active = false };
        scene.Add(parent);
        var child = parent.Add(Object("child"));
        // Below an inactive parent this changes only the child's own flag. ActiveInScene also
        // needs the parent, so nothing is called.
        child.Active = false;
        child.Active = true;
        Frames();
        Assert.Equal("", Recorder.Take(frames: true));
        Assert.True(child.Active);
        Assert.False(child.ActiveInScene);

        parent.Active = true;
        Assert.Equal("child.create child.enable", Recorder.Take());
        // Create comes once in a life; going off and on again brings only disable and enable.
        parent.Active = false;
        parent.Active = true;
        Assert.Equal("child.disable child.enable", Recorder.Take());
    }

    [Fact]
    public void A_disabled_component_is_created_with_its_object_but_enabled_and_started_only_later()
    {
        var thing = Object("a");
        Of(thing).Enabled = false;
        scene.Add(thing);
        Frames();
        Assert.Equal("a.create", Recorder.Take(frames: true));
        Of(thing).Enabled = true;
        Frames(1, 0.001);
        Assert.Equal("a.enable a.start a.update a.late", Recorder.Take(frames: true));
    }

    [Fact]
    public void A_component_may_switch_itself_off_while_it_is_created()
    {
        var thing = Object("a");
        // Enabled goes off inside create, ahead of enable's turn, so neither enable nor start may
        // follow.
        Of(thing).on = what => { if (what == "create") Of(thing).Enabled = false; };
        scene.Add(thing);
        Frames();
        Assert.Equal("a.create", Recorder.Take(frames: true));
    }

    [Fact]
    public void The_first_to_wake_may_switch_off_and_destroy_the_next()
    {
        var (off, gone) = (Object("off"), Object("gone"));
        var tree = Object("a", off, gone, Object("last"));
        // Runs inside a.create, while the tree is still being woken. The two children have not had
        // their turn yet and must be passed over without stopping the walk to last.
        Of(tree).on = what =>
        {
            if (what != "create") return;
            off.Active = false;
            gone.Destroy();
        };
        scene.Add(tree);
        Assert.Equal("a.create a.enable last.create last.enable", Recorder.Take());
        // The destroyed child has left the list at once, while the one switched off is still in
        // it.
        Assert.Equal(["off", "last"], tree.Children.Select(c => c.Name));
    }

    [Fact]
    public void What_goes_on_in_one_phase_takes_part_in_the_later_ones_of_the_frame()
    {
        var late = Object("late");
        late.Active = false;
        var first = Object("first");
        // Wakes the other in the middle of the update phase: it is created and enabled on the spot
        // and started before the late phase, but gets no update in this frame.
        Of(first).on = what => { if (what == "update") late.Active = true; };
        scene.Add(first);
        scene.Add(late);
        Recorder.Take();
        Frames(1, 0.001);
        Assert.Equal("first.start first.update late.create late.enable late.start first.late late.late", Recorder.Take(frames: true));
    }

    [Fact]
    public void Components_may_leave_the_walk_that_is_calling_them()
    {
        var things = Enumerable.Range(0, 6).Select(i => Object(i.ToString())).ToArray();
        foreach (var thing in things) scene.Add(thing);
        // Changes the walk from inside: one entry already called, the current one, the next and a
        // later one. Only 1 and 4 are left untouched.
        Of(things[2]).on = what =>
        {
            if (what != "update") return;
            things[0].Active = false;              // was called already
            things[2].Active = false;              // is being called
            things[3].Destroy();                   // would be next
            Of(things[5]).Destroy();
        };
        Frames(1, 0.001);
        Recorder.Take();
        // Being enabled again puts 2 at the end of the walk, so it now comes after 4. It was
        // started in the first frame and isn't started again.
        things[2].Active = true;
        // With the hook left on, the next update would switch 2 off again.
        Of(things[2]).on = null;
        Frames(1, 0.001);
        Assert.Equal("2.enable 1.update 4.update 2.update 1.late 4.late 2.late", Recorder.Take(frames: true));
    }

    [Fact]
    public void Ordered_components_come_first_in_every_phase_whenever_they_were_added()
    {
        // Enters the scene first, so the order of adding alone would put it ahead of early.
        scene.Add(Object("plain"));
        scene.Add(new SceneObject("early") { new EarlyRecorder() });
        Recorder.Take();
        Frames(1, 0.001);
        Assert.Equal("early.start plain.start early.update plain.update early.late plain.late", Recorder.Take(frames: true));
    }

    [Fact]
    public void A_failing_component_is_logged_with_its_path_and_the_others_go_on()
    {
        var tree = new SceneObject("ship") { Object("bad"), Object("good") };
        // The name of the call stands last in the message, so that it can be picked out again from
        // the first line of each log entry.
        Of(tree.Child("bad")!).on = what => throw new InvalidOperationException("leaks at " + what);
        scene.Add(tree);
        Frames(1, 0.001);
        var logged = TakeExceptions();
        // Five entries, since a failure in one call doesn't keep the component from getting the
        // next.
        Assert.Equal(["create", "enable", "start", "update", "late"], logged.Select(l => l.Split('\n')[0].Split(' ')[^1]));
        Assert.All(logged.Take(2), l => Assert.StartsWith("ship/bad (Recorder)", l));
        Assert.Contains("ship/bad", logged[3]);
        Assert.Contains("good.late", Recorder.Take(frames: true));
        // Otherwise any later call, such as disable, would throw again.
        Of(tree.Child("bad")!).on = null;
    }

    [Fact]
    public void Destroying_hides_at_once_and_says_goodbye_at_the_end_of_the_frame()
    {
        var (child, sibling) = (Object("child"), Object("sibling"));
        var tree = Object("tree", child, sibling);
        scene.Add(tree);
        Recorder.Take();
        var component = Of(child);

        child.Destroy();
        // The reference itself is not null; Alive turns a destroyed thing into null, so that one
        // check covers both.
        Assert.Null(child.Alive());
        Assert.Null(component.Alive());
        Assert.Null(((IComparable?)null).Alive());
        Assert.Equal([sibling], tree.Children);
        Assert.Null(tree.Child("child"));
        // Only tree and sibling: inactive ones are asked for, but a destroyed one doesn't count
        // among them.
        Assert.Equal(2, tree.AllBelow<Recorder>(inactive: true).Count);
        Assert.Equal("", Recorder.Take());

        // The child was destroyed before its first frame, so it gets no start or update, only its
        // end after the late phase.
        Frames(1, 0.001);
        Assert.Equal("tree.start sibling.start tree.update sibling.update tree.late sibling.late child.disable child.destroy",
            Recorder.Take(frames: true));
        // Tells each object its disable and destroy on the spot, parent first. The frames after it
        // show that nothing is told twice.
        tree.DestroyNow();
        Assert.Equal("tree.disable tree.destroy sibling.disable sibling.destroy", Recorder.Take());
        Frames();
        Assert.Equal("", Recorder.Take());
    }

    [Fact]
    public void What_was_never_awake_is_still_told_of_its_end()
    {
        var template = Object("template");
        // It was in no scene, so there is no create before this and no disable to go with it.
        template.Destroy();
        Frames();
        Assert.Equal("template.destroy", Recorder.Take());
    }

    [Fact]
    public void Things_that_are_built_beside_the_main_thread_may_be_destroyed_there()
    {
        // Even rounds destroy the object and odd ones only its component. Each gives one
        // part.destroy, so 8 * 3000 = 24000 are expected.
        const int builders = 8, each = 3000;
        // Parallel.For would put its calling thread to work too. Task.Run keeps this one free to
        // run frames while the builders go on destroying.
        var building = Task.Run(() => Parallel.For(0, builders, _ =>
        {
            for (var i = 0; i < each; i++)
            {
                var thing = Object("part");
                if (i % 2 == 0) thing.Destroy();
                else Of(thing).Destroy();
            }
        }));
        while (!building.IsCompleted) Frames();
        // One more round for what was destroyed after the last frames of the loop had passed.
        Frames();
        Assert.Equal(builders * each, Recorder.calls.Count(static call => call == "part.destroy"));
        Recorder.Take();
    }

    [Fact]
    public void A_thing_can_move_house_while_it_is_switched_off_but_can_not_flee_its_destruction()
    {
        var refuge = scene.Add(new SceneObject("refuge"));
        var (mover, doomed) = (Object("mover"), Object("doomed"));
        var home = scene.Add(new SceneObject("home") { mover, doomed });
        // Each tries to move to the refuge while it is still being switched off.
        foreach (var thing in new[] { mover, doomed })
            Of(thing).on = what => { if (what == "disable") thing.SetParent(refuge); };

        mover.Active = false;
        Assert.Equal(refuge, mover.Parent);
        // Takes doomed with it, whose attempt to move must not save it. The mover has left already
        // and stays.
        home.Destroy();
        Frames();
        Assert.Equal([mover], refuge.Children);
        Assert.True(doomed.IsDestroyed);
        // A destroyed parent takes no children.
        Assert.Throws<InvalidOperationException>(() => mover.SetParent(home));
    }

    [Fact]
    public void Scenes_wake_as_a_whole_and_held_ones_hold_no_other()
    {
        var found = "";
        var first = Object("first");
        // Counts at the moment the first object is created. 2 means that its sibling can be found
        // already, and that the objects of the held scene can't.
        Of(first).on = what => { if (what == "create") found = Scenes.Every<Recorder>().Count.ToString(); };
        Scenes.Define("Held", () => Object("held"));
        // Reads the variable whenever it runs, so a new object put there later goes into the next
        // build.
        Scenes.Define("Free", () => [first, Object("second")]);
        var held = Scenes.Load("Held");
        // Set before a frame has run, so Held stops at 0.9. Free was asked for later, yet it goes
        // on to 1.
        held.ActivationAllowed = false;
        var free = Scenes.Load("Free");
        Assert.Equal((0f, 0f), (held.Progress, free.Progress));
        Assert.Equal(held.Scene, Scenes.Find("Held"));
        Frames();
        Assert.Equal((0.9f, 1f), (held.Progress, free.Progress));
        Assert.Equal("2", found);

        held.ActivationAllowed = true;
        Frames();
        Assert.True(held.Scene.IsLoaded);
        var kept = held.Scene.Roots[0];
        // Frees the object from the fate of its scene: loading Free alone drops the scene Held,
        // but this object stays active.
        Scenes.Keep(kept);
        Scenes.Load("Free", alone: true);
        first = Object("first");
        Recorder.Take();
        Frames();
        Assert.Equal(["Free"], Scenes.All.Select(s => s.Name));
        Assert.True(kept.ActiveInScene);
        // The Free loaded earlier is dropped as well, although it has the same name.
        Assert.Contains("second.destroy", Recorder.Take());
    }

    [Fact]
    public void A_scene_built_aside_wakes_on_the_main_thread()
    {
        var (builder, waker) = (0, 0);
        using var built = new ManualResetEventSlim();
        var thing = Object("thing");
        Of(thing).on = what => { if (what == "create") waker = Environment.CurrentManagedThreadId; };
        Scenes.Define("Aside", () =>
        {
            // The thread is noted here and again in create, to show that building happens
            // elsewhere and waking on this thread.
            builder = Environment.CurrentManagedThreadId;
            built.Set();
            return thing;
        });
        // A builder that throws still ends its load as done, and the cause is logged with the
        // scene's name. The cast picks the overload, as a lambda that only throws fits any return
        // type.
        Scenes.Define("Broken", (Func<SceneObject>)(() => throw new InvalidOperationException("no plan")));
        var broken = Scenes.Load("Broken", aside: true);
        var load = Scenes.Load("Aside", aside: true);
        built.Wait();    // or this thread may lend a hand
        Frames();
        Assert.Equal((true, true), (load.Done, broken.Done));
        Assert.NotEqual(Environment.CurrentManagedThreadId, builder);
        Assert.Equal(Environment.CurrentManagedThreadId, waker);
        Assert.StartsWith("Scene Broken: InvalidOperationException: no plan", Assert.Single(TakeExceptions()));
    }
}
