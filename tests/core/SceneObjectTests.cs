using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class SceneObjectTests : WorldTest
{
    interface IFocus;

    sealed class Button : Component, IFocus
    {
        public int size;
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

    sealed class Below : Component;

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
}
