using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class ShaderConstantsTests : WorldTest
{
    readonly ShaderConstants constants = new();

    public ShaderConstantsTests() => scene.Add(new SceneObject("Game") { new GameSetup(), constants });

    static float Light => Shader.Globals.GetFloat("_TestLight");

    [Fact]
    public void Every_shader_knows_the_sea_and_whether_the_game_runs()
    {
        Assert.Equal((-0.105f, 0.3f, true),
            (Shader.Globals.GetFloat("_WaterLevel"), Shader.Globals.GetColour("_LongshipColor").G, Shader.Globals.IsOn("_GAME_ON")));
        Time.Scale = 0;
        Frames(2, 0.25);
        Assert.Equal(0.5f, Shader.Globals.GetFloat("_UnscaledTime"));
        constants.Object.DestroyNow();
        Assert.False(Shader.Globals.IsOn("_GAME_ON"));
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(0.5f, 0.25f)]
    [InlineData(2, 0.5f)]
    public void A_change_counts_as_much_as_its_weight(float weight, float expected)
    {
        var change = new ShaderConstantsOverride { modifiers = [new() { shaderId = "_TestLight", add = 0.5f }], weight = weight };
        var holder = scene.Add(new SceneObject("Change") { change });
        Frames(3);
        Assert.Equal(expected, Light);
        holder.Active = false;
        Frames();
        Assert.Empty(constants.activeModifiers);
        Assert.Equal(expected, Light);   // nobody says otherwise
    }

    [Fact]
    public void Changes_act_in_their_order()
    {
        ShaderConstants.Modifier light = new() { shaderId = "_TestLight", add = 1, sortOrder = 1 },
            halve = new() { shaderId = "_TestLight", multiply = 0.5f, sortOrder = 2 };
        constants.activeModifiers.AddRange([halve, light]);
        Frames();
        Assert.Equal(0.5f, Light);
        halve.sortOrder = 0;
        Frames();
        Assert.Equal(1, Light);

        Assert.Equal(0, Allocations.Of(static () => Frames(20)));
    }

    [Fact]
    public void Changes_without_an_order_act_as_they_came()
    {
        var expected = 0f;
        for (var i = 0; i < 20; i++)
        {
            constants.activeModifiers.Add(new() { shaderId = "_TestLight", multiply = 0.5f, add = i });
            expected = expected * 0.5f + i;
        }
        Frames();
        Assert.Equal(expected, Light);
    }

    [Fact]
    public void A_change_may_outlive_the_constants()
    {
        var holder =
            scene.Add(new SceneObject("Change") { new ShaderConstantsOverride { modifiers = [new() { shaderId = "_TestLight" }] } });
        constants.Object.DestroyNow();
        holder.Active = false;
        Assert.Equal((Shader.Id("_Color"), "_Color"), ((int)ShaderId.colorId, ShaderId.colorId.name));
    }
}
