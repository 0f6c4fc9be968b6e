using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class ReferenceTests : WorldTest
{
    interface IFocus;

    sealed class Button : Component, IFocus;

    [Fact]
    public void References_forget_what_is_destroyed()
    {
        Button a = scene.Add(new SceneObject("Button")).Add<Button>(), b = scene.Add(new SceneObject("Button")).Add<Button>();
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
        Assert.Equal("null (Tests.Core.ReferenceTests+IFocus)", focus.ToString());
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
}
