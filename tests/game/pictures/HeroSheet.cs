using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>Heroes side by side, for people to look at: <c>artifacts/heroes-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class HeroSheet : IDisposable
{
    readonly Play play = new("--size", "1320x760") { isHidden = true };
    readonly SceneObject sheet = new("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Palette.sea } };

    public HeroSheet()
    {
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), HeroFigures.Studio(), sheet });
        TablesConfig.LoadAll(Content.Folder);
        UpgradeTables.Prepare();
    }

    public void Dispose() => play.Dispose();

    void Save(string name)
    {
        play.Frames(3);
        play.Save(name);
    }

    static HeroDefinition Hero(int id, HeroClass job = HeroClass.INFANTRY, int level = 1)
    {
        var hero = HarbingerData.CreateDisplay(id).BuildHeroDefinition();
        hero.SetSlotUpgrade(ref hero.classUpgrade, HeroUpgrades.Find(HeroUpgradeTypeEnum.Class, (int)job)!, level);
        HeroGeneratorUI.Instance.CreateFigure().Show(hero, id);
        return hero;
    }

    void AddFace(HeroDefinition hero, float x, float y, float size, HeroLifeState state = HeroLifeState.Alive)
    {
        var face = Portrait.Disc(Place.At(x, y, size, size), default);
        face.GetBelow<Portrait>(inactive: true)!.Show(hero, state);
        sheet.Add(face);
    }

    /// <summary>Each hero as portrait, banner, standard bearer and soldier.</summary>
    [Fact]
    public void The_same_person_in_all_places()
    {
        HeroClass[] classes = [HeroClass.PIKEMEN, HeroClass.INFANTRY, HeroClass.ARCHERY];
        for (var i = 0; i < Portraits.Count; i++)
        {
            var hero = Hero(i + 1, classes[i % 3], level: 1 + 3 * (i / 5));
            var figure = hero.monoHero!;
            float x = 10 + 220 * (i % 6), y = 10 + 380 * (i / 6);
            AddFace(hero, x, y, 110);
            sheet.Add(new SceneObject("Flag", Place.At(x + 108, y + 20, 106, 52)) { new Image { Sprite = figure.flag } });
            AddAgent(Soldiers.Recruit(isHero: true, look: hero.properties.OwnFigure()), figure.agentSpriteHero, x - 10, y + 130, 150);
            AddAgent((Agent)figure.agent, figure.agentSpriteMinion, x + 100, y + 140, 120);
            sheet.Add(new SceneObject("Squad", Place.At(x, y + 300, 200, 40)) { new Image { Sprite = figure.PaintSquad() } });
        }
        Save("heroes-sheet");

        void AddAgent(Agent agent, Sprite colours, float x, float y, float size)
        {
            var target = new RenderTexture(256, 256);
            agent.GetBelow<SpriteAnimator>(inactive: true)!.partSprite = colours;
            AgentTextureBaker.Instance.BakeAgent(agent, bottom: -0.02f, top: 0.46f, target);
            sheet.Add(new SceneObject(agent.Name, Place.At(x, y, size, size)) { new RawImage { Texture = target.ReadBack() } });
        }
    }

    [Fact]
    public void As_they_are_as_they_fell_and_as_they_are_remembered()
    {
        for (var i = 0; i < Portraits.Count; i++)
            for (var state = HeroLifeState.Alive; state <= HeroLifeState.Memorial; state++)
            {
                AddFace(Hero(i + 1), 10 + 109 * i, 20 + 200 * ((int)state - 1), 104, state);
                AddFace(Hero(i + 1), 10 + 109 * i, 132 + 200 * ((int)state - 1), 64, state);
            }
        Save("heroes-fates");
    }
}
