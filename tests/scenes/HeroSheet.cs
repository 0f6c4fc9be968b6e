using Proto;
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
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), HeroFigures.Studio(), sheet });
        TablesConfig.LoadAll(Content.Folder);
        HeroUpgrades.Prepare();
        HeroClass[] classes = [HeroClass.PIKEMEN, HeroClass.INFANTRY, HeroClass.ARCHERY];
        for (var i = 0; i < Portraits.Count; i++)
        {
            var face = Portraits.Of(i + 1);
            var hero = new HeroDefinition(i + 1) { color = face.cloth.tone.light };
            hero.properties.Remember(face);
            hero.SetSlotUpgrade(ref hero.classUpgrade, HeroUpgrades.Find(HeroUpgradeTypeEnum.Class, (int)classes[i % 3])!, 1 + 3 * (i / 5));
            var figure = HeroGeneratorUI.Instance.CreateFigure();
            figure.Show(hero, hero.id);
            var (row, column) = Math.DivRem(i, columns);
            float x = 10 + 220 * column, y = 10 + 380 * row;
            var portrait = HeroIconPoolItem.Build(Place.At(x, y, 110, 110));
            portrait.Get<HeroIconPoolItem>()!.Setup(hero);
            sheet.Add(portrait);
            sheet.Add(new SceneObject("Flag", Place.At(x + 108, y + 20, 106, 52)) { new Image { Sprite = figure.flag } });

            var bearer = Soldiers.Recruit(SoldierKind.swordsman, isHero: true, face.figure);
            bearer.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = figure.agentSpriteHero;
            sheet.Add(Painted(bearer, x - 10, y + 130, 150, 0.46f));
            figure.agent.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = figure.agentSpriteMinion;
            sheet.Add(Painted(figure.agent, x + 100, y + 140, 120, 0.46f));
            sheet.Add(new SceneObject("Squad", Place.At(x, y + 300, 200, 40)) { new Image { Sprite = figure.PaintSquad() } });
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

    /// <summary>Heroes whose looks were drawn by chance.</summary>
    [Fact]
    public void People_made_by_chance()
    {
        using var play = new Play("--size", "1320x720") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var sheet = new SceneObject("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Palette.sea } };
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), HeroFigures.Studio(), sheet });
        for (var i = 0; i < 24; i++)
        {
            var hero = Squads.Hero(i, Colour.FromHsv(i * 0.618f % 1, 0.45f, 0.62f));
            var face = Portrait.Disc(Place.At(12 + 163 * (i % 8), 20 + 238 * (i / 8), 154, 154), default);
            face.GetBelow<Portrait>(inactive: true)!.Show(hero);
            sheet.Add(face);
        }
        play.Frames(3);
        play.Save("heroes-by-chance");
    }
}
