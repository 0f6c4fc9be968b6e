namespace Varnhold.Skerrywar;

/// <summary>
/// Faces put together from those of the heroes, one after the other, to see who else could come: <c>./play faces</c>. R lets others come.
/// </summary>
static class FacesScene
{
    public static SceneObject Build()
    {
        var heroes = new SceneObject("Heroes") { Active = false };
        for (var id = 1; id <= UI.Portraits.Count; id++) heroes.Add(Drawn(id));
        var camera = new Camera { Orthographic = true, OrthographicSize = 2, Near = -10, Far = 10, Background = UI.Palette.sea };
        return new("Faces")
        {
            heroes, new PortraitGenerator { templateRoot = heroes.Transform }, new ReloadSceneOnKeyDown(),
            new SceneObject("Camera") { camera, new Parade() },
        };
    }

    /// <summary>A hero's portrait as a tree of pictures in the world.</summary>
    static SceneObject Drawn(int id)
    {
        var face = UI.Portraits.Of(id);
        var hero = new HeroDefinition(id) { color = face.cloth.tone.light };
        hero.properties.Remember(face);
        var figure = HeroFigures.Template.Object.Clone().Get<MonoHero>()!;
        figure.Setup(hero, id);
        figure.Dress();
        var (ground, whole) = (figure.iconBackground.Object, figure.iconHead.Object);
        KeepTogether(ground, id);
        KeepTogether(whole, id);
        foreach (var part in whole.Children)
            if (!part.Name.StartsWith("#cloak", StringComparison.Ordinal)) part.Name = "Head";    // with its neck and all its hair
        return new($"Hero {id}") { ground, whole };
    }

    /// <summary>Gives most parts names that no other hero's parts have, so that they stay where their colours fit.</summary>
    static void KeepTogether(SceneObject thing, int id)
    {
        foreach (var part in thing.Children)
        {
            if (part.Name is not ("#helmet" or "#paint" or "#cloakCut")) part.Name += $" {id}";    // those change hands as a whole
            KeepTogether(part, id);
        }
    }

    /// <summary>Follows the newest face.</summary>
    sealed class Parade : Component
    {
        const float haste = 2;

        protected override void OnUpdate()
        {
            if (Object.Parent!.Child("GeneratedCharacters") is not { Children: [.., var newest] }) return;
            Transform.Position = Maths.Lerp(Transform.Position, newest.Transform.Position, haste * Time.Delta);
        }
    }
}
