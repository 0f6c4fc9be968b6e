/*
 * Checks the rain particles by reading their state textures back, where one pixel is one particle:
 * red, green and blue hold its place, and alpha above 0 marks a drop that falls. Places run from 0
 * to 1 over a cube of ten units around the origin. The tests finish GetReady before they call
 * Step, and the steps write the two textures in turn.
 */
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Islands;

public sealed class WindParticleTests : Engine.Drawing.DrawingTest
{
    readonly WindParticleSystem rain;

    public WindParticleTests()
    {
        var weather = scene.Add(Surroundings.Build());
        rain = WorldWeather.Instance.rainParticles;
        foreach (var part in weather.AllBelow<Component>())
            if (part is WorldWeather or TimeOfDay or EnvironmentManager or WeatherAudio or WorldWind) part.Enabled = false;
        new Wind
        {
            // The two matrices undo each other: 0 to 1 becomes -5 to 5, and back.
            tex2World = Matrix4x4.CreateScale(10) * Matrix4x4.CreateTranslation(-5, -5, -5),
            world2Tex = Matrix4x4.CreateTranslation(5, 5, 5) * Matrix4x4.CreateScale(0.1f),
        }.PublishMatrices();
    }

    void GetReady(int steps, float multiplier)
    {
        rain.Prewarm(steps, multiplier);
        while (!rain.isReady) rain.GetReady();
    }

    Texture State(RenderTexture texture) => texture.ReadBack();

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    [InlineData(1)]
    public void So_many_drops_fall_as_it_rains(float amount)
    {
        rain.amount = amount;
        GetReady(20, 4);
        var pixels = State(rain.texture0).Pixels;
        Assert.Equal(rain.particleCount, pixels.Length);
        Assert.Equal(amount, pixels.Count(p => p.A > 0) / (float)pixels.Length, 0.04f);
    }

    [Fact]
    public void One_can_be_put_to_a_place()
    {
        GetReady(2, 1);
        rain.Step(0.1f);
        var others = State(rain.texture0).Pixels[1..50];
        rain.SpawnAt(new(2, 1, -2));
        rain.Step(0.001f);   // from the first texture, in which it is put, into the second
        var state = State(rain.texture0).Pixels;
        Assert.Equal(others, state[1..50]);
        // On each axis the pixel holds (place + 5) / 10, so 2, 1 and -2 become 0.7, 0.6 and 0.3.
        Assert.True(Math.Abs(state[0].R - 0.7f * 255) < 2 && Math.Abs(state[0].G - 0.6f * 255) < 2 && Math.Abs(state[0].B - 0.3f * 255) < 2,
            state[0].ToString());
    }

    [Fact]
    public void They_fall_and_begin_anew_at_the_top()
    {
        GetReady(2, 1);
        rain.Step(0.1f);   // into the first texture
        rain.Step(0.1f);
        var before = State(rain.texture0).Pixels;
        var after = State(rain.texture1).Pixels;
        var falls = 0;
        for (var i = 0; i < before.Length; i++)
        {
            // Adding 256 before the remainder handles a drop that left at the bottom and came in
            // at the top: from 5 to 245 counts as 16 steps, or 0.625 units.
            var way = (before[i].G - after[i].G + 256) % 256 / 25.6f;   // in units
            if (way is > 0.5f and < 0.95f) falls++;
        }
        Assert.InRange(falls / (float)before.Length, 0.97f, 1);
    }

    [Fact]
    public void They_hang_in_the_air_while_time_stands()
    {
        GetReady(2, 1);
        rain.Step(0.1f);
        rain.Step(0.1f);
        // The constructor switched the weather off; it has to run again here, or the rain could
        // stand still for that reason.
        rain.Object.Active = WorldWeather.Instance.Enabled = true;
        Time.Scale = 0;
        Frames(4);
        var before = State(rain.texture1).Pixels;
        Frames(120);
        Assert.Equal(before, State(rain.texture1).Pixels);
    }
}
