using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Visuals;

public sealed class WindParticleTests : Drawing.DrawingTest
{
    readonly WindParticleSystem rain;

    public WindParticleTests()
    {
        var weather = scene.Add(Surroundings.Build());
        rain = WorldWeather.Instance.rainParticles;
        foreach (var part in weather.AllBelow<Component>())
            if (part is WorldWeather or TimeOfDay or EnvironmentManager or WeatherAudio or WorldWind) part.Enabled = false;
        Shader.Globals.Set("_Tex2World", Matrix4x4.CreateScale(10, 10, 10) * Matrix4x4.CreateTranslation(-5, -5, -5));
    }

    Texture State(RenderTexture texture) => texture.ReadBack();

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    [InlineData(1)]
    public void So_many_drops_fall_as_it_rains(float amount)
    {
        rain.amount = amount;
        rain.Prewarm(20, 4);
        var pixels = State(rain.texture0).Pixels;
        Assert.Equal(rain.particleCount, pixels.Length);
        Assert.Equal(amount, pixels.Count(p => p.A > 0) / (float)pixels.Length, 0.04f);
    }

    [Fact]
    public void They_fall_and_begin_anew_at_the_top()
    {
        rain.Prewarm(2, 1);
        rain.Step(0.1f);   // into the first texture
        rain.Step(0.1f);
        var before = State(rain.texture0).Pixels;
        var after = State(rain.texture1).Pixels;
        var falls = 0;
        for (var i = 0; i < before.Length; i++)
        {
            var way = (before[i].G - after[i].G + 256) % 256 / 25.6f;   // in units
            if (way is > 0.5f and < 0.95f) falls++;
        }
        Assert.InRange(falls / (float)before.Length, 0.97f, 1);
    }
}
