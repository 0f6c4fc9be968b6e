using SpriteComposing;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;
using Varnhold.Skerrywar.UI;

namespace Tests.Player;

/// <summary>Heroes as the game paints them.</summary>
public sealed class HeroFigureTests : WorldTest
{
    public HeroFigureTests() => Assert.True(Screen.Open("Test", 64, 64, offscreen: true));

    public override void Dispose()
    {
        Screen.Close();
        base.Dispose();
    }

    static MonoHero Figure(HeroDefinition hero, int seed = 3, SceneObject? studio = null)
    {
        var figure = HeroFigures.Template.Object.Clone().Get<MonoHero>()!;
        (studio ?? new("Heroes") { new SpriteComposer() }).Add(figure.Object);
        figure.Setup(hero, seed);
        figure.Dress();
        return figure;
    }

    static HeroDefinition Known(int id)
    {
        var face = Portraits.Of(id);
        var hero = new HeroDefinition(id) { color = face.cloth.tone.light };
        hero.properties.Remember(face);
        return hero;
    }

    static Colour32 At(Sprite sprite, float x, float y)
    {
        var place = sprite.Area.PointAt(new(x, y));
        return sprite.Texture[(int)place.X, (int)place.Y];
    }

    /// <summary>A colour of a soldier, read as the shader does: so many 256ths of the sheet from the corner of his cell.</summary>
    static Colour32 Worn(Sprite clothes, int x, int y)
    {
        var place = clothes.Area.Min + new Vector2(x, y) / 256 * clothes.Texture.Size;
        return clothes.Texture[(int)place.X, (int)place.Y];
    }

    [Fact]
    public void A_hero_of_the_table_keeps_his_face_whatever_chance_says()
    {
        for (var id = 1; id <= Portraits.Count; id++)
        {
            var hero = Known(id);
            var figure = Figure(hero, seed: id * 31);
            Assert.Equal(Portraits.Of(id), hero.properties.Recall());
            var whole = figure.iconHead.Object.Child("#head")!;
            Assert.Equal((Vector3.One, Quaternion.Identity), (whole.Transform.LocalScale, whole.Transform.LocalRotation));
            var parts = whole.AllBelow<PsdGroup>(inactive: true).ConvertAll(static part => part.Name);
            Assert.Contains(Portraits.Of(id).head, parts);
            Assert.Contains(Portraits.Of(id).helmet ?? "none", parts);
        }
    }

    /// <summary>So that one sees in a fight whose people are whose.</summary>
    [Fact]
    public void No_two_heroes_wear_the_same_colour()
    {
        var worn = Enumerable.Range(1, Portraits.Count).Select(static id => Portraits.Of(id).cloth.tone).ToList();
        Assert.Distinct(worn);
        Assert.Equal(worn, Enumerable.Range(1, Portraits.Count).Select(static id => Proto.HeroInfo.Instance.Find(id)!)
            .Select(static row => Varnhold.Skerrywar.UI.Tone.Hex(row.BgColor, row.MoralesColor)));
    }

    [Fact]
    public void Others_are_drawn_once_and_the_game_goes_on_as_before()
    {
        var before = Chance.Main.State;
        var faces = new HashSet<Likeness>();
        for (var seed = 1; seed <= 12; seed++)
        {
            HeroDefinition first = new(seed) { color = Colour.White }, second = new(seed) { color = Colour.White };
            Figure(first, seed);
            Figure(second, seed);
            Assert.Equal(first.properties.Recall(), second.properties.Recall());
            faces.Add(first.properties.Recall());
        }
        Assert.Equal(12, faces.Count);
        Assert.Equal(before, Chance.Main.State);
    }

    [Fact]
    public void Soldiers_wear_his_colour_and_he_has_his_own_hair_and_skin()
    {
        var figure = Figure(Known(10), studio: HeroFigures.Studio());
        var (cloth, white, dark) = (Portraits.Of(10).cloth.tone.light, Palette.whiteHair.light, Palette.darkSkin.light);
        foreach (var clothes in (Sprite[])[figure.agentSpriteMinion, figure.agentSpriteHero])
        {
            Assert.True(Near(cloth, Worn(clothes, 8, 6)));
            Assert.Equal(0, clothes.Area.X * 256 / clothes.Texture.Width % 1);    // the shader knows no places between two squares
        }
        Assert.True(Near(white, Worn(figure.agentSpriteHero, 2, 13)));
        Assert.True(Near(dark, Worn(figure.agentSpriteHero, 14, 13)));
        Assert.Equal(0, Worn(figure.agentSpriteMinion, 14, 13).A);
        Assert.True(Near(cloth, At(figure.flag, 0.1f, 0.55f)) || Near(Portraits.Of(10).cloth.tone.shade, At(figure.flag, 0.1f, 0.55f)));
    }

    [Fact]
    public void The_dead_are_pale_and_shut_their_eyes()
    {
        var hero = Known(6);
        var figure = Figure(hero);
        IHeroGraphics pictures = figure;
        var cheek = At(pictures.iconHead, 0.4f, 0.42f);
        Assert.True(Near(Palette.darkSkin.light, cheek));
        var eyes = figure.iconHead.Object.Child("#head/#mood")!;
        for (var steps = figure.SetLifeState(isAlive: false, memorial: false); steps.MoveNext();) { }
        Assert.True(Near(new(0.9f, 0.9f, 0.9f), At(pictures.iconHead, 0.4f, 0.42f)));
        Assert.False(eyes.Active);
        Assert.True(figure.iconHead.Object.Child("#head/Fallen")!.Active);
        for (var steps = figure.SetLifeState(isAlive: true, memorial: true); steps.MoveNext();) { }
        Assert.Equal(cheek, At(pictures.iconHead, 0.4f, 0.42f));
        Assert.True(eyes.Active);
    }

    [Theory]
    [InlineData(new float[0], 0, 1)]
    [InlineData(new[] { 0.7f }, 0.2f, 0.2f)]
    [InlineData(new[] { 0.2f, 0.3f }, 0.66f, 0.84f)]
    public void A_free_hue_lies_far_from_others(float[] hues, float from, float to) =>
        Assert.InRange(HeroGenerator.PickFreeHue(hues), from - 1e-5f, to + 1e-5f);

    static bool Near(Colour expected, Colour found) => (expected.Vector - found.Vector).Length() < 0.02f;
}
