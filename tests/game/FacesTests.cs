using Varnhold.Skerrywar.HeroGeneration;

namespace Tests.Game;

public sealed class FacesTests : IDisposable
{
    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public void Dispose() => CommandLine.Arguments = words;

    [Fact]
    public void New_faces_come_one_after_the_other_and_others_at_the_press_of_a_key()
    {
        CommandLine.Arguments = ["faces"];
        using var play = new Play("--size", "960x540");
        play.Until(static () => Faces() > 4);
        play.Save("faces/first");
        var first = Scenes.First<PortraitGenerator>()!;
        play.Press(Key.R);
        play.Frames(2);
        Assert.True(first.IsDestroyed);
        play.Until(static () => Faces() > 4);
        play.Save("faces/second");
        var generator = Scenes.First<PortraitGenerator>()!;
        var coats = generator.templateRoot.Object.Children.Select(CoatOf).ToHashSet();
        Assert.All(generator.Object.Child("GeneratedCharacters")!.Children.SkipLast(1), face => Assert.Contains(CoatOf(face), coats));

        // The colours of its light and its dark side
        static string CoatOf(SceneObject face) => string.Join(' ', face.Child("Face")!.Children.First(static part => part.Name == "#cloakCut")
            .AllBelow<SpriteRenderer>(inactive: true).Select(static layer => layer.Colour));

        static int Faces() => Scenes.First<PortraitGenerator>()?.Object.Child("GeneratedCharacters")?.Children.Count ?? 0;
    }
}
