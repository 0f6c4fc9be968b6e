using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>Each hero as portrait, banner, standard bearer and soldier, for people to look at: <c>artifacts/heroes-sheet.png</c>.</summary>
public sealed class HeroSheet
{
    const int columns = 6;

    [Fact]
    public void The_same_person_in_all_places()
    {
        using var play = new Play("--size", "1320x760") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var sheet = new SceneObject("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Colour.Hex("a9b86f") } };
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), new AgentTextureBaker(), sheet });
        SoldierKind[] kinds = [SoldierKind.spearman, SoldierKind.swordsman, SoldierKind.archer, SoldierKind.militia];
        for (var i = 0; i < Portraits.Count; i++)
        {
            var face = Portraits.Of(i + 1);
            var hero = new HeroDefinition(i + 1) { color = face.cloth.tone.light };
            hero.properties.Remember(face);
            hero.monoHero = Squads.Figure(hero, kinds[i % 4]);
            var (row, column) = Math.DivRem(i, columns);
            float x = 10 + 220 * column, y = 10 + 380 * row;
            var portrait = HeroIconPoolItem.Build(Place.At(x, y, 110, 110));
            portrait.Get<HeroIconPoolItem>()!.Setup(face, "sword");
            sheet.Add(portrait);
            sheet.Add(new SceneObject("Flag", Place.At(x + 108, y + 20, 106, 52)) { new Image { Sprite = hero.monoHero.flag } });

            var bearer = Soldiers.Recruit(SoldierKind.swordsman, isHero: true, face.figure);
            bearer.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = hero.monoHero.agentSpriteHero;
            sheet.Add(Painted(bearer, x - 10, y + 130, 150, 0.46f));
            hero.monoHero.agent.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = hero.monoHero.agentSpriteMinion;
            sheet.Add(Painted(hero.monoHero.agent, x + 100, y + 140, 120, 0.46f));
            sheet.Add(new SceneObject("Squad", Place.At(x, y + 300, 200, 40)) { new Image { Sprite = hero.monoHero.PaintSquad() } });
        }
        play.Frames(3);
        play.Save("heroes-sheet");

        static SceneObject Painted(Agent agent, float x, float y, float size, float top)
        {
            var target = new RenderTexture(256, 256);
            AgentTextureBaker.Instance.BakeAgent(agent, -0.02f, top, target);
            return new(agent.Name, Place.At(x, y, size, size)) { new RawImage { Texture = target.ReadBack() } };
        }
    }

    /// <summary>Heroes whose looks were drawn by chance: as the interface shows them, and as their figures are painted.</summary>
    [Fact]
    public void People_made_by_chance()
    {
        using var play = new Play("--size", "1320x720") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var sheet = new SceneObject("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Palette.sea } };
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), sheet });
        for (var i = 0; i < 24; i++)
        {
            var hero = new HeroDefinition(i) { color = Colour.FromHsv(i * 0.618f % 1, 0.4f, 0.8f) };
            IHeroGraphics figure = hero.monoHero = Squads.Figure(hero, SoldierKind.militia);
            var (ground, head) = (figure.iconBackground, figure.iconHead);
            float x = 10 + 163 * (i % 8), y = 10 + 238 * (i / 8);
            sheet.Add(Portrait.Disc(Place.At(x, y, 130, 130), hero.properties.Recall()));
            sheet.Add(new SceneObject("Ground", Place.At(x + 20, y + 140, 90, 90)) { new Image { Sprite = ground } });
            sheet.Add(new SceneObject("Head", Place.At(x + 20, y + 140, 90, 90)) { new Image { Sprite = head } });
        }
        play.Frames(3);
        play.Save("heroes-by-chance");
    }
}
