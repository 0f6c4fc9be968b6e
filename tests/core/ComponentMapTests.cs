using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class ComponentMapTests : WorldTest
{
    [Fact]
    public void Objects_get_what_every_word_of_their_name_stands_for()
    {
        var map = new ComponentMap { sources = [new SceneObject("Hat") { new SceneObject("Plume Red") }] };
        _ = new SceneObject("Map")
        {
            map, new SceneObject("Plume") { new Part { number = 1 } },
            new SceneObject("Red") { new Part { number = 2 }, new Part { number = 3 } },
        };
        var root = scene.Add(new SceneObject("Head"));
        var mapped = map.Apply(root);
        Assert.Equal(root.Child("Mapped"), mapped);
        Assert.Equal([1, 2, 3], mapped.Child("Hat/Plume Red")!.Components.OfType<Part>().Select(part => part.number));
        Assert.Null(mapped.Child("Hat")!.Get<Part>());
    }

    sealed class Part : Component
    {
        public int number;
    }
}
