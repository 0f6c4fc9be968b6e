namespace Tests.Engine.Objects;

public sealed class TreeTests : WorldTest
{
    interface IMark;
    sealed class Mark : Component, IMark;
    sealed class Other : Component, IMark;

    [Fact]
    public void Searches_go_own_object_first_then_depth_first_and_skip_what_is_off_unless_asked()
    {
        var tree = new SceneObject("a")
        {
            new SceneObject("b") { new Other(), new SceneObject("c") { new Mark() } },
            new SceneObject("d") { new Mark() },
            new Mark(),
        };
        Assert.Null(tree.GetBelow<IMark>());                       // a template is never on
        Assert.Equal("abcd", Names(tree.AllBelow<IMark>(inactive: true)));
        scene.Add(tree);
        tree.Child("b")!.Active = false;
        Assert.Equal("ad", Names(tree.AllBelow<IMark>()));
        Assert.Equal("acd", Names(tree.AllBelow<Mark>(inactive: true)));
        Assert.Equal("b", tree.Child("b/c")!.GetAbove<Other>()!.Name);
        Assert.Null(tree.Child("b/c")!.GetAbove<Other>(inactive: false));
        Assert.Null(tree.Child("c"));
        Assert.Equal("a", Scenes.First<IMark>() is Component first ? first.Name : null);

        static string Names(IEnumerable<IMark> found) => string.Concat(found.Cast<Component>().Select(c => c.Name));
    }

    [Fact]
    public void A_new_parent_keeps_the_world_pose_or_the_local_one()
    {
        var parent = scene.Add(new SceneObject("parent"));
        parent.Transform.LocalPosition = new(1, 2, 3);
        parent.Transform.LocalEuler = new(0, 90, 0);
        parent.Transform.LocalScale = new(2, 2, 2);
        var child = scene.Add(new SceneObject("child"));
        child.Transform.LocalPosition = new(5, 0, 0);

        child.SetParent(parent);
        Near(new(5, 0, 0), child.Transform.Position);
        Near(Vector3.UnitZ, child.Transform.Forward);
        Near(new(0.5f), child.Transform.LocalScale);

        child.SetParent(null, keepWorldPose: false);
        Assert.Equal(scene, child.Scene);
        child.SetParent(parent, keepWorldPose: false);
        Near(parent.Transform.TransformPoint(child.Transform.LocalPosition), child.Transform.Position);

        parent.Transform.Position += Vector3.UnitY;
        Near(parent.Transform.TransformPoint(child.Transform.LocalPosition), child.Transform.Position);
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(child));
    }

    [Fact]
    public void Points_come_back_through_turned_mirrored_and_flattened_parents()
    {
        var parent = new SceneObject("parent");
        var child = parent.Add(new SceneObject("child"));
        parent.Transform.LocalScale = new(-1, 1, 1);
        parent.Transform.LocalEuler = new(10, 20, 30);
        child.Transform.LocalPosition = new(1, 2, 3);
        child.Transform.LocalScale = new(0.7f, 0.7f, 0);

        var world = child.Transform.TransformPoint(new(4, 5, 0));
        Near(new(4, 5, 0), child.Transform.InverseTransformPoint(world));
        Near(new(4, 5, 0), child.Transform.InverseMatrix.TransformPoint(world));
        Near(new(-0.7f, 0.7f, 0), child.Transform.WorldScale);
    }

    [Fact]
    public void Sibling_order_can_be_read_and_set()
    {
        var parent = new SceneObject("parent") { new SceneObject("a"), new SceneObject("b"), new SceneObject("c") };
        parent.Child("c")!.SiblingIndex = 0;
        parent.Child("a")!.SetParent(parent);
        Assert.Equal("cba", string.Concat(parent.Children.Select(c => c.Name)));
        Assert.Equal(1, parent.Child("b")!.SiblingIndex);
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, got {actual}");
}
