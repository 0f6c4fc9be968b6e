using Proto;
using SpriteComposing;
using Tests.Player;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;

namespace Tests.Voyages;

/// <summary>Heroes who get their figures from elsewhere than a battle.</summary>
public sealed class HeroGeneratorTests : PlayerTest
{
    readonly SceneObject holder = HeroFigures.Studio();

    public HeroGeneratorTests() => scene.Add(holder);

    [Fact]
    public void Each_hero_of_a_campaign_stands_in_the_row()
    {
        var campaign = new Varnhold.Skerrywar.Campaign { save = Profile.StartNewCampaign(1) };
        var generator = new HeroGenerator();
        holder.Add(new SceneObject("Campaign") { campaign, generator });
        var pauses = 0;
        for (var steps = generator.OnCampaignGeneration(campaign); steps.MoveNext();) pauses += steps.Current.isForceInterrupt ? 1 : 0;
        var row = generator.Object.Child("Hero Container")!.Children;
        Assert.Equal((2, 2), (pauses, row.Count));
        Assert.Equal([-60, -64], row.Select(static figure => figure.Transform.Position.Y));
        Assert.Equal(campaign.save.heroes.Select(static hero => hero.monoHero!.Object), row);
        Assert.Equal("false", campaign.save.heroes[0].properties.GetTag("Deluxe"));
    }

    [Fact]
    public void Heroes_go_into_battles_as_they_are_known_and_leave_with_their_campaign()
    {
        var campaign = new Varnhold.Skerrywar.Campaign { save = Profile.StartNewCampaign(1) };
        var generator = new HeroGenerator();
        holder.Add(new SceneObject("Campaign") { campaign, generator });
        for (var steps = generator.OnCampaignGeneration(campaign); steps.MoveNext();) { }
        Player.UpdateHarbinger(Hero(103, 3, HeroClass.ARCHERY, level: 1));    // she joins later
        var figures = new List<MonoHero>();
        for (var battle = 0; battle < 2; battle++)
            foreach (var uuid in (long[])[101, 102, 103])
            {
                var hero = HarbingerData.BuildBattleHeroDefinition(new() { HeroUuid = uuid, AttackLevel = 1, HpLevel = 1 }, 1000)!;
                Assert.Same(campaign.save.FindHero(hero.id)!.monoHero, hero.monoHero);
                Assert.Same(hero, hero.monoHero!.heroRecord);
                Assert.Equal(hero.harbinger!.classJob == HeroClass.ARCHERY, hero.monoHero.agent.Get<Archery>() is not null);
                figures.Add(hero.monoHero);
            }
        Assert.Equal(3, figures.Distinct().Count());

        var places = figures.ConvertAll(static figure => figure.flag.Area);
        campaign.DestroyCampaign();
        Frames();
        Assert.All(figures, static figure => Assert.True(figure.IsDestroyed && figure.agent.IsDestroyed));
        Assert.Contains(Squads.Hero(1, Colour.White).monoHero!.flag.Area, places);    // the room on the sheet is free again
    }

    [Fact]
    public void Who_sets_sail_with_another_trait_leaves_the_usual_one_behind()
    {
        const int longArm = 14, lightFeet = 1;
        var first = CrewMember.Muster()[0];
        HeroGeneratorUI.Instance.CreateFigure().Show(first.hero, seed: 1);
        Assert.Equal(longArm, first.hero.traitUpgrade!.definition.ConfigId);
        var before = Damage();
        first.GiveTrait(HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, lightFeet)!);
        Assert.Equal(before / 1.3f, Damage(), 0.01f);

        float Damage() => first.hero.monoHero!.agent.Get<Spear>()!.attackSettings[0].damage;
    }

    [Fact]
    public void Who_never_leaves_an_island_wears_the_good_mail_coat_on_voyages_too()
    {
        const int brand = 5, stenar = 10;    // both lead spears
        Assert.Equal(ArmourOf(brand) + 0.25f, ArmourOf(stenar), 0.001f);

        float ArmourOf(int id)
        {
            var hero = CrewMember.Muster().Find(one => one.id == id)!.hero;
            HeroGeneratorUI.Instance.CreateFigure().Show(hero, seed: 1);
            return hero.monoHero!.agent.Get<Armor>()!.shootableArmor;
        }
    }

    [Fact]
    public void A_hero_written_by_hand_is_whole()
    {
        var trait = HeroUpgrades.All.First(static upgrade => upgrade.typeEnum == HeroUpgradeTypeEnum.Trait);
        var skill = HeroUpgrades.All.First(static upgrade => upgrade.typeEnum == HeroUpgradeTypeEnum.Skill);
        var preview = new HeroPreviewDefinition
        {
            ClassType = HeroClass.ARCHERY, ClassLevel = 4, traitUpgradeDefinition = trait, hiddenTraits = [trait],
            skillDefinition = new(skill, 2),
            itemUpgradeDefinition = new(skill, 0), WatchAd = true,
        };
        var hero = preview.CreatePreviewHero();
        Assert.Null(preview.itemUpgradeDefinition.def);    // a skill is nothing to carry
        Assert.Equal((4, 1, null), (hero.classUpgrade!.level, hero.skillUpgrade!.level, hero.itemUpgrade));
        Assert.Empty(hero.extraUpgrades);
        Assert.True(hero is { IsAlive: true, recruited: true, voice: not null, attackMultiplier: > 1.5f });
        Assert.Equal(preview.name, hero.nameTerm);
        Assert.NotEqual(hero.nameTerm, hero.GetLocalizedName());
        Assert.Same(holder, hero.monoHero!.Object.Parent);
    }

    [Fact]
    public void There_are_names_for_everybody()
    {
        Assert.InRange(HeroNameLists.maleNames.Length, 20, 200);
        Assert.InRange(HeroNameLists.femaleNames.Length, 20, 200);
        Assert.InRange(IslandNameLists.islandNames.Length, 10, 200);
        Assert.NotEmpty(IslandNameLists.genericIslandNames);
        Assert.Empty(IslandNameLists.islandNames.Intersect(IslandNameLists.genericIslandNames));
        Assert.All([.. HeroNameLists.maleNames, .. IslandNameLists.genericIslandNames],
            static name => Assert.True(LocalizationHelpers.HasText(name)));
    }

    [Fact]
    public void New_people_are_made_of_the_parts_of_others()
    {
        SceneObject Drawn(string who) => new(who) { new SceneObject("eye") { new SceneObject(who) },
            new SceneObject("hat") { new SceneObject(who) }, new SceneObject("eye") { new SceneObject(who) } };
        var templates = new SceneObject("Templates") { Drawn("Ask"), Drawn("Embla"), Drawn("Liv") };
        var generator = new PortraitGenerator { templateRoot = templates.Transform };
        scene.Add(new SceneObject("Generator") { generator });
        Frames();
        var mixed = false;
        for (var i = 0; i < 20; i++)
        {
            var crowd = new SceneObject("Crowd");
            for (var steps = generator.GenerateCharacter(crowd, new(3, 0, 0)); steps.MoveNext();) { }
            var parts = crowd.Children[0].Children;
            Assert.Equal(["eye", "hat", "eye"], parts.Select(static part => part.Name));
            Assert.Equal(parts[0].Children[0].Name, parts[2].Children[0].Name);    // both eyes come from one
            mixed |= parts[0].Children[0].Name != parts[1].Children[0].Name;
        }
        Assert.True(mixed);
        Assert.Equal(["Ask", "Embla", "Liv"], templates.Children.Select(static template => template.Children[1].Children[0].Name));
    }

    [Fact]
    public void There_are_always_more_faces_to_see()
    {
        var faces = scene.Add(FacesScene.Build());
        Frames(200);
        var people = faces.Child("GeneratedCharacters")!.Children;
        Assert.InRange(people.Count, 2, 40);
        Assert.All(people, static person => Assert.NotNull(person.GetBelow<SpriteRenderer>()));
        Assert.True(faces.GetBelow<Camera>()!.Transform.Position.X > 0);    // it follows them
    }

    [Fact]
    public void Props_differ_in_size_and_picture()
    {
        Sprite Named(string name) => new(Texture.White) { Name = name };
        Sprite[] pictures = [Named("stone-0"), Named("stone-1"), Named("stone-2")];
        var stones = Enumerable.Range(0, 60).Select(_ => scene.Add(new SceneObject("Stone") { new SpriteRenderer(),
            new SpriteRandomizer { sprites = [.. pictures] } })).ToList();
        Assert.Equal(3, stones.Select(static stone => stone.Get<SpriteRenderer>()!.Sprite).Distinct().Count());
        Assert.All(stones, static stone => Assert.InRange(stone.Transform.LocalScale.X, 0.9f, 1.1f));
    }

    [Fact]
    public void A_figure_forgets_how_many_have_followed_the_hero_before()
    {
        var cousins = HeroUpgrades.All.First(static upgrade =>
            upgrade is MonoHero.IRankModifier && upgrade.typeEnum == HeroUpgradeTypeEnum.Trait);
        var leader = new HeroPreviewDefinition { ClassType = HeroClass.ARCHERY, traitUpgradeDefinition = cousins }.CreatePreviewHero();
        var figure = leader.monoHero!;
        figure.Show(leader, seed: 1);
        var rows = figure.AllBelow<SpriteRenderReference>(inactive: true);
        Assert.Contains(rows, static row => row.extraCount > 0);
        figure.Show(new HeroPreviewDefinition { ClassType = HeroClass.ARCHERY }.CreatePreviewHero(), seed: 1);
        Assert.All(rows, static row => Assert.Equal(0, row.extraCount));
    }
}
