using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Flag;

namespace Tests.Battle;

public sealed class FlagTests : BattlefieldTest
{
    const float second = 60;

    readonly Agent hero;
    readonly FlagPole pole;
    readonly FlagMesh cloth;
    readonly FlagPhysics physics;

    public FlagTests()
    {
        Chance.Main.Seed(1);
        updater.Enabled = false;    // he only goes where the test puts him
        hero = Recruit(SpotAt(0, 0), size: 1).HeroAgent!;
        pole = hero.GetBelow<FlagPole>()!;
        cloth = hero.GetBelow<FlagMesh>()!;
        physics = hero.GetBelow<FlagPhysics>()!;
        Frames();    // he has appeared
    }

    void LetWindBlow()
    {
        island.fog = new();
        Go(island.wind.OnIslandFirstEnter(island));
        Assert.InRange(island.wind.SampleWind(cloth.Transform.Position).Length(), 0.3f, 3);
    }

    /// <summary>The line that lies along the points, from the pole on. The edges above and below it also sway with the pole.</summary>
    Vector3[] Line()
    {
        var (corners, sprite) = (cloth.Get<MeshRenderer>()!.Mesh!.Vertices.ToArray(), Pictures.Named("flag.light"));
        return [.. corners.Chunk(2)
            .Select(column => Maths.Lerp(PlaceOf(column[1]), PlaceOf(column[0]), sprite.Border.Top / sprite.Area.Height))];

        static Vector3 PlaceOf(Vertex corner) => new(corner.Uv2, corner.Uv3.X);
    }

    float[] Along() =>
        [.. cloth.Get<MeshRenderer>()!.Mesh!.Vertices.ToArray().Where(static (_, i) => i % 2 == 1).Select(static corner => corner.Uv1.X)];

    static float LengthOf(Vector3[] way) => way.Zip(way.Skip(1), Vector3.Distance).Sum();

    [Fact]
    public void The_wind_draws_the_cloth_out_but_never_beyond_its_picture()
    {
        LetWindBlow();
        var sprite = Pictures.Named("flag.light");
        var (whole, rolled) = (sprite.Bounds.Width, sprite.Border.Left / sprite.PixelsPerUnit);
        for (var frame = 0; frame < 3 * second; frame++)
        {
            hero.Transform.Position += new Vector3(0.03f * MathF.Sin(frame / 20f), 0, 0);
            Frames();
            Assert.InRange(LengthOf(Line()), 0, whole - rolled + 1e-4f);
            Assert.Equal(rolled / whole, Along()[0], 1e-4);
            Assert.Equal(Along().Order(), Along());
        }
        Assert.InRange(LengthOf(Line()), 0.9f * (whole - rolled), whole);
        Assert.InRange(Along()[^1], 0.95f, 1);    // where it bends much, the last column is a little short of the end
    }

    [Fact]
    public void Points_go_level_and_are_forgotten_once_they_are_far()
    {
        LetWindBlow();
        Frames((int)(4 * second));
        var points = physics.points.ConvertAll(static point => point.position).ToArray();
        Assert.InRange(LengthOf(points[..^1]), physics.length / 2, physics.length + 0.3f);    // nobody counts between two of them
        Assert.All(points, point => Assert.Equal(cloth.Transform.Position.Y, point.Y, 1e-3));
    }

    [Fact]
    public void Without_wind_it_hangs_on_its_pole()
    {
        Frames((int)second);
        Assert.Equal(cloth.Transform.Position, Assert.Single(physics.points).position);
        Assert.Equal(0, LengthOf(Line()), 1e-3);
        Assert.Equal(0, Vector3.Dot(pole.Transform.Up, Vector3.UnitX), 1e-3);
    }

    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(1 / 30.0)]
    [InlineData(0.0095, 0.0201, 0.0013)]
    [InlineData(0.1)]
    public void It_sways_alike_however_long_the_frames_are(params double[] frames)
    {
        var leans = new List<float>();
        var time = 0.0;
        for (var i = 0; time < 0.6; i++)
        {
            var frame = Math.Min(frames[i % frames.Length], time < 0.3 ? 0.3 - time : 0.6 - time);
            time += frame < 1e-6 ? 1e-6 : frame;
            hero.Transform.Position = new(2 * (float)Math.Min(time, 0.3), hero.Transform.Position.Y, 0);
            Frames(1, frame);
            if (Math.Abs(time - 0.3) < 1e-5 || time >= 0.6) leans.Add(pole.Transform.Up.X);
        }
        Assert.Equal(-0.44f, leans[0], 0.01f);    // it trails behind who walks
        Assert.Equal(0.08f, leans[^1], 0.01f);     // and swings past once he stands
    }

    [Fact]
    public void Wherever_it_appears_it_stands_still()
    {
        hero.Object.Active = false;
        hero.Transform.Position = Vector3.One;
        Billboard.UpdateCameraRotation(Vector3.UnitX);    // turns his back, on which it stands
        hero.Object.Active = true;
        for (var frame = 0; frame < 10; frame++)
        {
            Frames();
            Assert.Equal(1, pole.Transform.Up.Y, 1e-4f);
        }
    }

    [Fact]
    public void A_pause_leaves_it_as_it_is()
    {
        hero.Transform.Position += Vector3.UnitX;
        Frames(3);
        var before = pole.Transform.Rotation;
        Time.Scale = 0;
        Frames(5);
        Assert.Equal(before, pole.Transform.Rotation);
    }

    [Fact]
    public void It_can_be_planted_and_taken_up_again()
    {
        var home = pole.Transform.LocalPosition;
        pole.PlantAt(new Vector3(2, 0.5f, 1), Quaternion.Identity);
        Frames((int)second);
        hero.Transform.Position += Vector3.UnitX;
        Frames((int)second);
        Assert.Equal(new(2, 0.5f, 1), pole.Transform.Position);
        pole.ReturnToCarrier();
        Frames((int)second);
        Assert.Equal(home, pole.Transform.LocalPosition);
        Assert.Equal(hero, pole.GetAbove<Agent>());
    }

    /// <summary>The shader lets what is aboard a ship fade into the fog.</summary>
    [Fact]
    public void It_is_aboard_when_its_carrier_is()
    {
        var sprites = pole.AllBelow<BatchedSprite>(inactive: true);
        Assert.True(sprites.Count > 1);    // the pole and its twig
        foreach (var shade in (float[])[0, 0.5f])
        {
            ground.surfaceShade = shade;
            Frames();
            Assert.All(sprites, sprite => Assert.Equal(shade, sprite.color.A));
        }
    }

    [Fact]
    public void Nobody_comes_back_for_the_flag_of_a_lost_hero()
    {
        pole.PlantAt(Vector3.One, Quaternion.Identity);
        hero.Object.Destroy();
        Frames(2);
        Assert.True(pole.IsDestroyed);
    }
}
